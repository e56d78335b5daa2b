-- The first module: each of these registers the steps that boot.json names.
require 'lua/sweep'
require 'lua/wilds'

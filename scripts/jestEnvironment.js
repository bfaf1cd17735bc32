const { testEnvironment } = require('jest-expo/jest-preset');

// Jest speaks of a leak where a worker takes half a second to end. Node needs that long to free the memory of many tests,
// so workers that have nothing left to do end without it.
process.once('beforeExit', () => process.exit());

module.exports = require(testEnvironment);

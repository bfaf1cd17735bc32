const { testEnvironment } = require('jest-expo/jest-preset');

// Jest reports a leak if a worker takes half a second to exit. Node needs that long to free the memory of many tests,
// so exit immediately when a worker has nothing left to do.
process.once('beforeExit', () => process.exit());

module.exports = require(testEnvironment);

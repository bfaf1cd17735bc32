// While the client is being developed, pages that load later need it too. Its sources do not pass the type checker.
if (__DEV__) require('expo/src/async-require/setup');

export {};

// In development, lazily loaded pages need live reload too. Loaded by `require`, because it fails the type check.
if (__DEV__) require('expo/src/async-require/setup');

export {};

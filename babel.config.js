module.exports = (api) => {
  const test = api.env('test');
  return {
    presets: ['babel-preset-expo'],
    // Jest cannot load modules with `import()`, so convert it to `require`.
    plugins: test ? ['dynamic-import-node'] : [],
  };
};

module.exports = () => {
  // Deadlines and days are counted where the users are.
  process.env.TZ = 'Asia/Shanghai';
};

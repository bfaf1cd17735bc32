module.exports = () => {
  // Deadlines and days are calculated in the users' time zone.
  process.env.TZ = 'Asia/Shanghai';
};

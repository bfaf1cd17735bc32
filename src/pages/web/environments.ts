/**
 * Start pages of the web front-end that developers can choose from. Those without an address in the build are left out.
 */
export const environments = [
  { title: '澄岳本地环境H5地址', address: process.env.EXPO_PUBLIC_H5_CUSTOMER_LOCAL },
  { title: '标准版本地环境H5地址', address: process.env.EXPO_PUBLIC_H5_STANDARD_LOCAL },
  { title: '澄岳测试环境H5地址', address: process.env.EXPO_PUBLIC_H5_CUSTOMER_TEST },
  { title: '澄岳生产环境H5地址', address: process.env.EXPO_PUBLIC_H5_CUSTOMER_PRODUCTION },
  { title: '标准版测试环境H5地址', address: process.env.EXPO_PUBLIC_H5_STANDARD_TEST },
  { title: '标准版生产环境H5地址', address: process.env.EXPO_PUBLIC_H5_STANDARD_PRODUCTION },
  { title: '标准版予发布环境H5地址', address: process.env.EXPO_PUBLIC_H5_STANDARD_PREVIEW },
].flatMap(({ title, address }) => (address ? [{ title, address }] : []));

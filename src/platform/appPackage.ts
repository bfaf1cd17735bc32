import { Linking } from 'react-native';

/** Fetches the new release. The system downloads the package and asks the user to install it. */
export const fetchRelease = async (packageUrl?: string): Promise<void> => {
  if (!packageUrl) throw new Error('no address');
  await Linking.openURL(packageUrl);
};

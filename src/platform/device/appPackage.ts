import { openUrl } from '../shell';

/** Fetches the new release. The system downloads the package and asks the user to install it. */
export const fetchRelease = (packageUrl = ''): Promise<void> => openUrl(packageUrl);

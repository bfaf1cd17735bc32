import { shareAsync } from 'expo-sharing';
import { Share, type TurboModule, TurboModuleRegistry } from 'react-native';
import { platformName } from './client';
import type { LinkCard, ShareScripts, ShareWay } from './internal/linkCard';
import { fileUri } from './internal/storage/devicePaths';

export type { LinkCard, ShareScripts, ShareWay } from './internal/linkCard';

/** Only in builds that are registered with these services. */
interface ShareModule extends TurboModule {
  share(
    text: string,
    image: string,
    url: string,
    title: string,
    platform: number,
    done: (code: number, message?: string) => void,
  ): void;
}

const platforms = { wechat: 2, qq: 0 };

const findService = () => TurboModuleRegistry.get<ShareModule>('UMShareModule');

/** Only browsers have to load a script. */
export const prepareSharing = (_scripts: ShareScripts): void => undefined;

export const shareWays = (): ShareWay[] => ['wechat', 'qq', 'email', 'link', 'more'];

/** Opens the system's list of applications. */
export const shareText = async (text: string, title: string): Promise<void> => {
  await Share.share({ title, message: text }, { subject: title, dialogTitle: title });
};

/** Sends a card with a link. In builds without the service, the user chooses from the system's list of applications. */
export const shareCard = async (way: 'wechat' | 'qq', { url, title, text, image }: LinkCard): Promise<string> => {
  const service = findService();
  if (!service) {
    await shareText([title, text, url].filter(Boolean).join('\n'), title);
    return '';
  }
  const picture = image || (platformName === 'ios' ? 'icon_logo' : 'res/icon_logo');
  return new Promise((resolve) =>
    service.share(text, picture, url, title, platforms[way], (code, message = '') =>
      resolve(code === 0 ? message : ''),
    ),
  );
};

/** The messengers that accept a picture from this device. */
export const pictureWays: readonly ('wechat' | 'qq')[] = ['wechat', 'qq'];

/** Sends a picture file. In builds without the service, the user chooses from the system's list of applications. */
export const sharePicture = async (way: 'wechat' | 'qq', path: string, title: string): Promise<void> => {
  const service = findService();
  if (!service) return shareAsync(fileUri(path));
  await new Promise<void>((resolve) => service.share(title, path, '', '', platforms[way], () => resolve()));
};

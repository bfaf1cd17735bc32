import { shareAsync } from 'expo-sharing';
import { Share, type TurboModule, TurboModuleRegistry } from 'react-native';
import { platformName } from './client';
import type { LinkCard, ShareScripts, ShareWay } from './internal/linkCard';
import { fileUri } from './internal/storage/devicePaths';

export type { LinkCard, ShareScripts, ShareWay } from './internal/linkCard';

/** Comes with builds that are registered with these services. */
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

/** Only browsers have something to load. */
export const prepareSharing = (_scripts: ShareScripts): void => undefined;

export const shareWays = (): ShareWay[] => ['wechat', 'qq', 'email', 'link', 'more'];

/** The system's own choice of applications. */
export const shareText = async (text: string, title: string): Promise<void> => {
  await Share.share({ title, message: text }, { subject: title, dialogTitle: title });
};

/** Sends a card with a link; a build without the service lets the system offer its applications instead. */
export const shareCard = async (way: 'wechat' | 'qq', { url, title, text, image }: LinkCard): Promise<string> => {
  const service = findService();
  if (!service) {
    await shareText([title, text, url].filter(Boolean).join('\n'), title);
    return '';
  }
  const picture = image ?? (platformName === 'ios' ? 'icon_logo' : 'res/icon_logo');
  return new Promise((resolve) =>
    service.share(text, picture, url, title, platforms[way], (code, message = '') =>
      resolve(code === 0 ? message : ''),
    ),
  );
};

/** The messengers that take a picture from this device. */
export const pictureWays: readonly ('wechat' | 'qq')[] = ['wechat', 'qq'];

/** Sends the picture of a file; a build without the service lets the system offer its applications instead. */
export const sharePicture = async (way: 'wechat' | 'qq', path: string, title: string): Promise<void> => {
  const service = findService();
  if (!service) return shareAsync(fileUri(path));
  await new Promise<void>((resolve) => service.share(title, path, '', '', platforms[way], () => resolve()));
};

/*
 * Takes the title and the path from the edition's configuration and hands WebFrame an absolute
 * address, marked as text.
 */
import { absolute } from '#/bridge/address';
import { EditionConfig } from '#/core/edition';
import { t } from '#/core/i18n';
import { WebFrame, type WebNavigation } from './WebFrame';

/** The privacy policy, loaded from the server. */
export default function ShowPrivatePage({ navigation }: { navigation: WebNavigation }) {
  // An empty title falls back to the general one before translation.
  const title = t(EditionConfig.getPrivatePageTitle() || '隐私政策');
  const source = { uri: absolute(EditionConfig.getPrivateHtmlPath()) };
  return <WebFrame navigation={navigation} source={source} title={title} isText />;
}

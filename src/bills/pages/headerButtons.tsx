/*
 * Provides the search button for the header of bill pages. It renders nothing while the server is
 * out of reach, and a press opens the page that the feature names in `pages.search`.
 */
import { t } from '#/core/i18n';
import { type Navigator, storage } from '#/core/session';
import { useReachesServer } from '#/transport/network/connection';
import { BarItems } from '#/widgets/header/BarItems';
import { loadIcon } from '#/widgets/icons/icons';
import type { BillFeature } from '..';

interface Props {
  feature: BillFeature;
  navigation: Navigator;
}

/** Hidden offline, because only the server can search. */
export const SearchButton = ({ feature, navigation }: Props) =>
  useReachesServer() ? (
    <BarItems.RightBarItem
      imageSource={loadIcon('icon_main_search')}
      label={t('搜索')}
      onPress={() => storage.pushNext(navigation, feature.pages.search)}
    />
  ) : null;

import { t } from '#/core/i18n';
import { type Navigator, storage } from '#/core/session';
import { OfflineStateUtil } from '#/services/network';
import { BarItems } from '#/widgets/BarItems';
import { loadIcon } from '#/widgets/icons';
import { quality } from '../settings/quality';

/** Only the server can search. */
export const SearchButton = ({ navigation }: { navigation: Navigator }) =>
  OfflineStateUtil.isOnLine() ? (
    <BarItems.RightBarItem
      imageSource={loadIcon('icon_main_search')}
      label={t('搜索')}
      onPress={() => storage.pushNext(navigation, quality.pages.search)}
    />
  ) : null;

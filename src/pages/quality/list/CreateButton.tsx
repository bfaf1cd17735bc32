import { t } from '#/core/i18n';
import { type Navigator, storage } from '#/core/session';
import { BarItems } from '#/widgets/BarItems';
import { loadIcon } from '#/widgets/icons';
import { createParams, type QualityModuleType } from '../module/modules';
import { quality } from '../settings/quality';

interface Props {
  navigation: Navigator;
  type: QualityModuleType;
  /** What the new bill begins with. */
  more?: object;
}

/** The way from a list to a new bill, for whoever may raise one. */
export const CreateButton = ({ navigation, type, more }: Props) =>
  quality.rights.create(type) ? (
    <BarItems.LeftBarItem
      imageSource={loadIcon('icon_module_create_white')}
      label={t('新建')}
      onPress={() => storage.pushNext(navigation, quality.pages.create, { ...createParams(type), ...more })}
    />
  ) : null;

import { t } from '#/core/i18n';
import { TenantCustomConfig } from '#/core/tenantConfig';
import type { Segment } from '../requests';
import { ChoiceRow, type ChoiceRowProps, type ChoiceUse } from './ChoiceRow';

/** Segment field for forms that load the segments of their project. If the tenant hides segments, the first is used. */
export const SegmentSingleSelectRow = (
  props: ChoiceRowProps<Segment> & Pick<ChoiceUse<Segment>, 'load' | 'showEmptyTip'>,
) => {
  const { form, projectModule } = TenantCustomConfig.commonCustomConfig();
  const hidden = form.segments.show === false;
  const emptyTip = projectModule.enable ? t('您需要去项目中心添加标段数据') : undefined;
  return <ChoiceRow {...props} auto={hidden ? 'first' : 'single'} hidden={hidden} emptyTip={emptyTip} />;
};

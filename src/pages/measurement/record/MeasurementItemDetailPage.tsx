/*
 * Loads the standard of the item named in the route and shows its name and rules in a detail
 * frame. Until the standard has arrived the frame has no content, and a failed load is passed to
 * the frame together with a way to retry.
 */
import { t } from '#/core/i18n';
import type { Id } from '#/core/ids';
import { type Navigator, storage } from '#/core/session';
import { color, font, space } from '#/core/tokens';
import { DetailFrame } from '#/records';
import { AppText } from '#/widgets/AppText';
import { useRecord } from '#/widgets/lists/useRecord';
import { StandardRules } from './StandardRules';
import { loadStandard } from './standards';

interface Props {
  navigation: Navigator;
  route: { params: { item: { itemId: Id } } };
}

/** The rules by which an item is measured and judged. */
export default function MeasurementItemDetailPage({ navigation, route }: Props) {
  const { itemId } = route.params.item;
  const { record: item, error, retry } = useRecord({ load: () => loadStandard(itemId), query: { itemId } });
  return (
    <DetailFrame title={t('实测实量标准规则')} onBack={() => storage.goBack(navigation)} error={error} onRetry={retry}>
      {item && (
        <>
          <AppText role="heading" aria-level={2} style={heading}>
            {item.name}
          </AppText>
          <StandardRules item={item} />
        </>
      )}
    </DetailFrame>
  );
}

/**
 * `as const` keeps 'bold' as a literal type. As a plain string it would not fit the type of a text
 * style.
 */
const heading = {
  paddingHorizontal: space.row,
  paddingVertical: 8,
  color: color.text,
  fontSize: font.title,
  fontWeight: 'bold',
} as const;

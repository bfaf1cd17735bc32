/*
 * Lays out the standard of one item as rows of title and content, with its pictures between the
 * two blocks of rows. The tolerance text comes from standardText, which is exported so that it can
 * be used without the rest. Missing values leave an empty content in the basic rows, while the
 * pictures, the burst point standard and the group rule are left out entirely.
 */
import { StyleSheet, useWindowDimensions, View } from 'react-native';
import { t } from '#/core/i18n';
import { color, font, lineHeight, space } from '#/core/tokens';
import { NetImagesView } from '#/media/NetImagesView';
import { InfoRows } from '#/records';
import type { ItemStandard } from '#/services/measurement';
import { AppText } from '#/widgets/AppText';
import { booleanType, needsDesignValue, rangeText } from '../judging';

/** The tolerance of an item, as a text. */
export const standardText = ({ judgeType, standard }: ItemStandard): string =>
  judgeType?.code === booleanType ? t(' 合格：0，不合格:1') : rangeText(standard);

/** Fits into the dialog that replaces the sheet in wide windows. */
const widestPicture = 440;

interface Props {
  item: ItemStandard;
  /** Called before a picture is shown full screen. */
  onOpenPicture?: () => void;
}

/** The rules by which an item is measured and judged. */
export function StandardRules({ item, onOpenPicture }: Props) {
  const { width: window } = useWindowDimensions();
  // The two margins equal the horizontal padding of the pictures style, so change both together.
  // At the cap, a picture is 440 wide and 440 * 2 / 3, about 293, high.
  const width = Math.min(window - 2 * space.row, widestPicture);
  const { description, files, judgeType, checkPointCount, burstPointStandard, groupNum, groupRule } = item;
  // A name without a detail, or the reverse, gives an empty text, and the row is then omitted.
  const rule = groupRule?.name && groupRule.detail ? `${groupRule.name}: ${groupRule.detail}` : '';
  // The double negation matters: a bare length of 0 would be rendered as a text outside a text
  // component, which React Native doesn't allow. The files are copied without their url, so the
  // item itself stays unchanged. A groupNum of 0 is shown as 1, like a missing one, whereas a
  // checkPointCount of 0 is shown as 0.
  return (
    <View>
      <InfoRows
        rows={[
          { leftTitle: t('合格标准'), content: standardText(item) },
          { leftTitle: t('标准说明：'), content: description ?? '' },
        ]}
      />
      {!!files?.length && (
        <View style={styles.pictures}>
          <AppText style={styles.label}>{t('示意图：')}</AppText>
          <NetImagesView
            files={files.map((file) => ({ ...file, url: undefined }))}
            imageStyle={{ width, height: (width * 2) / 3 }}
            resizeMode="contain"
            onPress={onOpenPicture}
          />
        </View>
      )}
      <InfoRows
        rows={[
          { leftTitle: t('评判类型'), content: judgeType?.name ?? '' },
          { leftTitle: t('检查点数'), content: String(checkPointCount ?? '') },
          { leftTitle: t('设计值'), content: needsDesignValue(item) ? t('有') : t('无') },
          ...(burstPointStandard ? [{ leftTitle: t('爆点标准'), content: rangeText(burstPointStandard) }] : []),
          { leftTitle: t('分组'), content: String(groupNum || 1) },
          ...(rule ? [{ leftTitle: t('分组说明'), content: rule }] : []),
        ]}
      />
    </View>
  );
}

const styles = StyleSheet.create({
  pictures: { gap: 8, paddingHorizontal: space.row, paddingVertical: 6 },
  label: { color: color.textSecond, fontSize: font.value, lineHeight: lineHeight(font.value) },
});

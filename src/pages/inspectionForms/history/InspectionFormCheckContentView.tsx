import { useState } from 'react';
import { Pressable, StyleSheet, View } from 'react-native';
import { t } from '#/core/i18n';
import { AppTheme } from '#/core/theme';
import { font, size } from '#/core/tokens';
import type { CheckItem } from '#/services/inspectionForms';
import { AppText } from '#/widgets/AppText';
import { InspectionFormCheckItemView } from '../record/InspectionFormCheckItemView';

const FEW = 3;

/** The checked items. A long list is shortened until the user wants to see all of it. */
export function InspectionFormCheckContentView({ dataArray }: { dataArray: readonly CheckItem[] }) {
  const [isWhole, setIsWhole] = useState(dataArray.length <= FEW);
  return (
    <View style={styles.items}>
      {(isWhole ? dataArray : dataArray.slice(0, FEW)).map((item) => (
        <InspectionFormCheckItemView key={item.itemId} item={item} selected />
      ))}
      {!isWhole && (
        <Pressable role="button" style={styles.all} onPress={() => setIsWhole(true)}>
          <AppText style={{ color: AppTheme.labelTextActionColor, fontSize: font.body }}>
            {t('查看全部{{count}}项检查内容', { count: dataArray.length })}
          </AppText>
        </Pressable>
      )}
    </View>
  );
}

const styles = StyleSheet.create({
  items: { flex: 1 },
  all: { minHeight: size.target, justifyContent: 'center' },
});

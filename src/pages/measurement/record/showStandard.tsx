/*
 * Puts the rules of an item's standard into an action sheet above the current page. The exported
 * function builds the element and hands it to the sheet widget, whose close function also serves
 * the title's button.
 */
import { ScrollView, StyleSheet, useWindowDimensions } from 'react-native';
import { t } from '#/core/i18n';
import type { ItemStandard } from '#/services/measurement';
import { QRNActionSheet } from '#/widgets/sheets/QRNActionSheet';
import { SheetTitle } from '#/widgets/sheets/SheetTitle';
import { StandardRules } from './StandardRules';

function StandardSheet({ item }: { item: ItemStandard }) {
  // Read with the hook, so that the height limit of 70 percent follows a rotation of the screen.
  const { height } = useWindowDimensions();
  return (
    <>
      <SheetTitle title={t('标准说明')} onClose={QRNActionSheet.close} />
      <ScrollView style={{ maxHeight: height * 0.7 }} contentContainerStyle={styles.content}>
        <StandardRules item={item} onOpenPicture={QRNActionSheet.close} />
      </ScrollView>
    </>
  );
}

/** Shows the standard in a sheet, so that the user doesn't have to leave the readings. */
export const showStandard = (item: ItemStandard): void => {
  QRNActionSheet.show(<StandardSheet item={item} />, t('标准说明'));
};

const styles = StyleSheet.create({ content: { paddingVertical: 12 } });

/*
 * Draws one bill as a card that opens it when pressed. State and texts are worked out from the
 * bill and its feature, and the buttons come from `billActions`, the same function that the detail
 * page uses. A list that passes `onCellAction` is told of submitting and deleting with the row and
 * its index, so it can handle them itself.
 */
import { StyleSheet, View } from 'react-native';
import { formatUnixtimestamp, TYPE_CODE_QUALITY_INSPECTION } from '#/core/constants';
import { t } from '#/core/i18n';
import { color, font } from '#/core/tokens';
import type { BillInfo } from '#/services/bills';
import { AppText } from '#/widgets/AppText';
import type { ListRow } from '#/widgets/lists/sections';
import { ThumbnailImage } from '#/widgets/media/ThumbnailImage';
import { RecordCard } from '../../records';
import { type BillFeature, billActions, openBill, stateOfBill } from '..';
import { spotOf } from '../headOf';

export interface BillListItemProps {
  item: ListRow<BillInfo>;
  index?: number;
  /** Takes over submitting and deleting. */
  onCellAction?: (item: ListRow<BillInfo>, index: number, action: 'submit' | 'delete') => void;
}

/** The card of a bill in lists, among to-dos and messages. */
export function BillListItem({ feature, item, index = 0, onCellAction }: BillListItemProps & { feature: BillFeature }) {
  const { value: bill } = item;
  // Only the first photo is used. A bill without `files` leaves `photo` undefined, and the
  // thumbnail then gets neither an id nor a url; where both exist, the id wins.
  const { inspectionType, description, files: [photo] = [] } = bill;
  // Stays undefined without `onCellAction`, so `billActions` receives no handlers from the card.
  const takenOver = onCellAction && {
    submit: () => onCellAction(item, index, 'submit'),
    // `billActions` knows this handler as `remove`, but the list hears 'delete'.
    remove: () => onCellAction(item, index, 'delete'),
  };
  return (
    <RecordCard
      title={formatUnixtimestamp(bill.updateTime)}
      {...stateOfBill(feature, bill)}
      note={bill.sourceModuleName}
      label={description}
      flag={inspectionType === TYPE_CODE_QUALITY_INSPECTION ? undefined : t(feature.types[inspectionType]?.name ?? '')}
      actions={billActions(feature, bill, takenOver)}
      onPress={() => openBill(feature, item)}
    >
      <View style={styles.content}>
        <ThumbnailImage
          objectId={photo?.objectId}
          url={photo?.objectId ? undefined : photo?.url}
          style={styles.picture}
        />
        <View style={styles.texts}>
          <AppText numberOfLines={2} style={styles.description}>
            {description}
          </AppText>
          <AppText numberOfLines={1} style={styles.place}>
            {[spotOf(bill), feature.subjectOf(bill)].filter(Boolean).join(' · ')}
          </AppText>
        </View>
      </View>
    </RecordCard>
  );
}

const styles = StyleSheet.create({
  content: { flexDirection: 'row', gap: 12 },
  picture: { borderRadius: 4 },
  texts: { flex: 1, justifyContent: 'space-between' },
  description: { color: color.text, fontSize: font.value },
  place: { color: color.hint, fontSize: font.note },
});

/*
 * Draws one bill of the measurement list as a card and decides where a tap on it leads. The bill's
 * state gives the tag, its items give the summary line and the rows that can be unfolded, and
 * billActions gives the buttons of the foot. The same readonly flag removes the buttons and limits
 * what a tap opens, so a read-only list can't lead into editing.
 */
import { useState } from 'react';
import { Image, Pressable, StyleSheet, View } from 'react-native';
import { formatUnixtimestamp, tagOf, toMeasurementQualifiedName, toQcStateShow } from '#/core/constants';
import { t } from '#/core/i18n';
import { storage } from '#/core/session';
import { color, font, size, space, stateTag } from '#/core/tokens';
import { CardAction, CardFoot, RecordCard, StateTag } from '#/records';
import type { MeasurementInfo } from '#/services/measurement';
import { AppText } from '#/widgets/AppText';
import { loadIcon } from '#/widgets/icons/icons';
import { billActions, mayContinue } from '../bill/billActions';
import { titleOf } from '../bill/texts';
import { readingColour } from '../items/verdict';

interface Props {
  bill: MeasurementInfo;
  /** The card has no actions and doesn't open drafts. */
  readonly?: boolean;
}

/**
 * A bill that may be continued opens in the edit page, any other in the detail page. In a
 * read-only list, a tap on a bill of the first kind does nothing.
 */
const open = (bill: MeasurementInfo, readonly: boolean) => {
  const continues = mayContinue(bill);
  if (continues && readonly) return;
  const item = { key: String(bill.id), value: bill };
  // A read-only card has already returned above if the bill could be continued, so the edit page
  // needs no readonly flag.
  if (continues) storage.pushNext(null, 'MeasurementEditPage', { item });
  else storage.pushNext(null, 'MeasurementDetailPage', { item, readonly });
};

/** The card of a bill. Its items and their results can be expanded. */
export function MeasurementListItem({ bill, readonly = false }: Props) {
  // Kept in the card itself, so each card folds on its own and starts folded when it is mounted.
  const [isOpen, setIsOpen] = useState(false);
  const state = toQcStateShow(bill.qcState);
  const items = bill.items ?? [];
  // Missing names are dropped before joining, so no stray space remains if only the unit or only
  // the room is known.
  const spot = [bill.buildingUnitName, bill.roomName].filter(Boolean).join(' ');
  // The names of the items are left out while the card is unfolded, because the rows below then
  // show them with their results.
  const measured = isOpen ? '' : items.map(({ itemName }) => itemName).join('、');
  const actions = readonly ? [] : billActions(bill);
  // Splits the actions by tone: those with the tone "danger" are drawn beside the fold button, the
  // others on the opposite call as children of the foot. Each action appears exactly once.
  const draw = (isLosing: boolean) =>
    actions
      .filter(({ tone }) => (tone === 'danger') === isLosing)
      .map((action) => <CardAction key={action.text} action={action} />);
  // The line with place and items is left out if both are empty. The double negation there turns
  // an empty text into false, since React Native expects text to be inside a Text element.
  return (
    <RecordCard
      header={
        <View style={styles.header}>
          {/* The title also contains the floor, after the building. */}
          <AppText numberOfLines={2} style={styles.title}>
            {titleOf(bill)}
          </AppText>
          <StateTag text={t(state)} colours={tagOf(state) ?? stateTag.draft} />
        </View>
      }
      foot={
        <CardFoot
          flag={
            <>
              <Pressable
                role="button"
                aria-expanded={isOpen}
                style={({ pressed }) => [styles.fold, pressed && styles.pressed]}
                onPress={() => setIsOpen(!isOpen)}
              >
                <AppText style={styles.foldText}>{t('检查单详情')}</AppText>
                <Image
                  source={loadIcon(isOpen ? 'icon_menu_arrow_up' : 'icon_menu_arrow_down')}
                  style={styles.arrow}
                  tintColor={color.hint}
                />
              </Pressable>
              {draw(true)}
            </>
          }
        >
          {draw(false)}
        </CardFoot>
      }
      onPress={() => open(bill, readonly)}
    >
      {!!(spot || measured) && (
        <AppText numberOfLines={1} style={styles.what}>
          {[spot, measured].filter(Boolean).join(' · ')}
        </AppText>
      )}
      <AppText style={styles.time}>{formatUnixtimestamp(bill.updateTime)}</AppText>
      {isOpen && (
        <View style={styles.items}>
          {items.map(({ itemId, itemName, isOk }) => (
            <View key={itemId} style={styles.item}>
              <AppText style={styles.name}>{itemName}</AppText>
              <AppText style={{ color: readingColour(isOk), fontSize: font.body }}>
                {t(toMeasurementQualifiedName(isOk))}
              </AppText>
            </View>
          ))}
        </View>
      )}
    </RecordCard>
  );
}

const styles = StyleSheet.create({
  header: { minHeight: size.target, flexDirection: 'row', alignItems: 'center', gap: 8, paddingVertical: 8 },
  title: { flex: 1, color: color.text, fontSize: font.title },
  fold: { minHeight: size.target, flexDirection: 'row', alignItems: 'center', gap: 4 },
  pressed: { opacity: 0.6 },
  foldText: { color: color.textSecond, fontSize: font.body },
  arrow: { width: 16, height: 16 },
  what: { marginBottom: 4, color: color.textSecond, fontSize: font.body },
  time: { color: color.hint, fontSize: font.note },
  items: { marginTop: 10, paddingTop: 4, borderTopWidth: 1, borderColor: color.line },
  item: { minHeight: 32, flexDirection: 'row', alignItems: 'center', gap: space.card },
  name: { flex: 1, color: color.textSecond, fontSize: font.body },
});

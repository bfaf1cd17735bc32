/*
 * Draws a step of a bill's history as a header that expands and collapses the details below it.
 * HistoryBlock owns the expanded state and passes it to StepHeader, which keeps none and only
 * reports presses. The bill type decides on the details: an inspection shows its items, a review
 * shows items, description and pictures, and other types show just the last two. The children come
 * last and are hidden together with the rest. Items also works on its own, outside a step.
 */
import { type ReactNode, useState } from 'react';
import { Image, Pressable, StyleSheet, View } from 'react-native';
import { BILL_TYPE_ITEM_INSPECT, BILL_TYPE_ITEM_REVIEW, formatUnixtimestamp, tagOf } from '#/core/constants';
import { formatDate } from '#/core/date';
import { t } from '#/core/i18n';
import { color, space, stateTag } from '#/core/tokens';
import { InspectionProgressItemView, StateTag } from '#/records';
import type { MeasurementItemRecord, MeasurementProgress } from '#/services/measurement';
import { loadIcon } from '#/widgets/icons/icons';
import { VerdictStamp } from '../bill/VerdictStamp';
import { ItemCard } from '../items/ItemCard';
import { ItemsTitle } from '../items/ItemsTitle';

/**
 * The cards get no onMeasure, so they have no button for measuring. The itemId is the key of a
 * card and must be unique within the list.
 */
export const Items = ({ title, items = [] }: { title: string; items?: readonly MeasurementItemRecord[] }) => (
  <View style={styles.items}>
    <ItemsTitle text={title} />
    {items.map((record) => (
      <ItemCard key={record.itemId} record={record} />
    ))}
  </View>
);

interface HeaderProps {
  step: MeasurementProgress;
  /** Whether the details of the step are expanded. A press expands or collapses them. */
  isOpen?: boolean;
  /**
   * Without it, the header has no button role, no arrow and doesn't react to presses.
   */
  onPress?: () => void;
}

/** The person, the time and the result of a step. */
export function StepHeader({ step, isOpen, onPress }: HeaderProps) {
  // The empty default keeps "undefined" out of the text: a name "A" with the title "B" gives
  // "A-B", and a missing name gives "-B". isOk gets a stamp only if it is true or false; null
  // means no verdict and shows none.
  const { billType, handlerName = '', handlerTitle, commitTime, isOk } = step;
  return (
    <Pressable
      role={onPress && 'button'}
      aria-expanded={isOpen}
      disabled={!onPress}
      style={({ pressed }) => [styles.header, pressed && styles.pressed]}
      onPress={onPress}
    >
      <View style={styles.who}>
        <InspectionProgressItemView
          showType="user"
          userName={handlerTitle ? `${handlerName}-${handlerTitle}` : handlerName}
          actionDate={formatUnixtimestamp(commitTime)}
        />
      </View>
      <StateTag text={t(billType)} colours={tagOf(billType) ?? stateTag.draft} />
      {typeof isOk === 'boolean' && <VerdictStamp isOk={isOk} />}
      {onPress && (
        <Image
          source={loadIcon(isOpen ? 'icon_menu_arrow_up' : 'icon_menu_arrow_down')}
          style={styles.arrow}
          tintColor={color.hint}
        />
      )}
    </Pressable>
  );
}

interface Props {
  step: MeasurementProgress;
  /** Expanded at first. */
  open?: boolean;
  /** Shown below the measured items. */
  children?: ReactNode;
}

/** A step of the history: the measurement itself, a rectification or a review. */
export function HistoryBlock({ step, open = false, children }: Props) {
  // The prop only sets the initial state. Changing it later doesn't expand or collapse a block
  // that is already mounted.
  const [isOpen, setIsOpen] = useState(open);
  const { billType, items, description, files = [], lastRectificationDate: deadline } = step;
  // Defined by exclusion, so a type that is neither an inspection nor a review still shows its
  // description and pictures. A review matches here as well as in its own condition, which is why
  // it shows both parts.
  const isAnswer = billType !== BILL_TYPE_ITEM_INSPECT;
  return (
    <View style={styles.block}>
      <StepHeader step={step} isOpen={isOpen} onPress={() => setIsOpen(!isOpen)} />
      {isOpen && (
        <>
          {billType === BILL_TYPE_ITEM_INSPECT && <Items title={t('实测细项')} items={items} />}
          {billType === BILL_TYPE_ITEM_REVIEW && <Items title={t('复查细项')} items={items} />}
          {isAnswer && (
            <InspectionProgressItemView
              showType="description"
              description={description}
              descriptionDate={deadline ? `${t('整改日期：')}${formatDate(deadline, 'yyyy-MM-dd')}` : undefined}
            />
          )}
          {isAnswer && <InspectionProgressItemView showType="images" urls={files} />}
          {children}
        </>
      )}
    </View>
  );
}

/**
 * The flexible width of "who" pushes the tag, the stamp and the arrow to the right edge. "pressed"
 * must follow "header" in the style array, because both set the background.
 */
const styles = StyleSheet.create({
  block: { paddingBottom: 12, borderBottomWidth: 1, borderColor: color.lineDay, backgroundColor: color.white },
  header: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 8,
    paddingVertical: 6,
    paddingRight: space.row,
    backgroundColor: color.white,
  },
  pressed: { backgroundColor: color.line },
  who: { flex: 1 },
  arrow: { width: 16, height: 16 },
  items: { marginTop: 10, paddingTop: 10, backgroundColor: color.page },
});

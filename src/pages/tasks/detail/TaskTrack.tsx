/*
 * Draws the history of a task as a foldable list with a card per step, and inside the card an
 * entry per person in stepDetails. The card takes its colours from stepState and the entries take
 * theirs from detailState, so they can differ: a step may be marked late while a person in it is
 * shown as still processing.
 */
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { formatDate } from '#/core/date';
import { t } from '#/core/i18n';
import { color, font, radius, space } from '#/core/tokens';
import { InspectionProgressItemView, StateTag } from '#/records';
import type { StepDetail, TaskStep } from '#/services/tasks';
import { AppText } from '#/widgets/AppText';
import { FoldingTitle } from '#/widgets/lists/FoldingTitle';
import { detailState, isRecipient, stepState } from '../states';

/**
 * One person's entry. The opinion follows as a second item if it is not empty, and recipients get
 * a prefix that sets them apart from the people who act.
 */
function Said({ detail }: { detail: StepDetail }) {
  // Undefined for a state without a word, in which case the entry appears without state text and
  // colours.
  const state = detailState(detail);
  const name = detail.processorName ?? '';
  return (
    <>
      <InspectionProgressItemView
        showType="user"
        userName={isRecipient(detail) ? `${t('抄送：')}${name}` : name}
        actionDate={formatDate(detail.processTime, 'yyyy-MM-dd hh:mm:ss')}
        actionText={state?.text}
        actionColours={state?.colours}
      />
      {!!detail.opinion && <InspectionProgressItemView showType="description" description={detail.opinion} />}
    </>
  );
}

/** All steps of a task, with everybody's comments. */
export function TaskTrack({ steps }: { steps: readonly TaskStep[] }) {
  // Folding removes the list from the tree instead of hiding it.
  const [isOpen, setIsOpen] = useState(true);
  return (
    <View style={styles.track}>
      <FoldingTitle title={t('审批跟踪')} open={isOpen} onPress={() => setIsOpen(!isOpen)} />
      {isOpen && (
        <View role="list">
          {steps.map((step, index) => {
            // Colours both the number and the tag. The number is the position in the list, not
            // orderno, so a first step with orderno 0 is shown as 1.
            const state = stepState(step);
            return (
              <View key={step.id ?? index} role="listitem" style={styles.step}>
                <View style={styles.head}>
                  <AppText style={[styles.number, { color: state.colours.text, borderColor: state.colours.text }]}>
                    {index + 1}
                  </AppText>
                  <AppText style={styles.name}>{step.subject}</AppText>
                  <StateTag {...state} />
                </View>
                {step.stepDetails?.map((detail) => (
                  <Said key={detail.id} detail={detail} />
                ))}
              </View>
            );
          })}
        </View>
      )}
    </View>
  );
}

/**
 * The number sits in a circle: the radius 12 is half of 24, and the line height 22 is what the two
 * borders leave of the height, 24 - 2 × 1.
 */
const styles = StyleSheet.create({
  track: { marginTop: 10, backgroundColor: color.row },
  step: { margin: space.card, marginTop: 0, borderWidth: 1, borderColor: color.lineDay, borderRadius: radius.card },
  head: { flexDirection: 'row', alignItems: 'center', gap: 10, padding: space.card },
  number: {
    width: 24,
    height: 24,
    borderWidth: 1,
    borderRadius: 12,
    fontSize: font.note,
    lineHeight: 22,
    textAlign: 'center',
  },
  name: { flex: 1, color: color.text, fontSize: font.value },
});

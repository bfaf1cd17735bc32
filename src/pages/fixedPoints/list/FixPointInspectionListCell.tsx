/*
 * Draws a task as a card with its state, place and actions, and picks the page that a press leads
 * to. The unsent record's problem, if there is one, stands below the name. The same card serves
 * the main list and, with readOnly, the pages for handing tasks over.
 */
import { StyleSheet } from 'react-native';
import { t } from '#/core/i18n';
import { type MaybeNavigator, storage } from '#/core/session';
import { color, font } from '#/core/tokens';
import { RecordCard, StateTag } from '#/records';
import type { FixPointTask } from '#/services/fixedPoints';
import { AppText } from '#/widgets/AppText';
import { openTask, resumeTask } from '../openPages';
import { cardActions } from '../taskActions';
import { getShowDate, getStateTag, getTypeName, isSaved, mayRecord } from '../tasks';

interface Props {
  item: FixPointTask;
  /** The card has no actions except opening the task. */
  readOnly?: boolean;
  /**
   * May be missing: the cards for handing over pass none, so the functions that open pages must
   * cope with that.
   */
  navigation?: MaybeNavigator;
}

/** The card of a task: a visit to a point that someone has to make. */
export function FixPointInspectionListCell({ item, readOnly, navigation }: Props) {
  // The defaults keep a missing field from appearing as the word 'undefined' in the card's text.
  const { id, pointId, name = '', pointTypeName = '', segmentName = '', treePathName = '' } = item;
  // A saved record that the user may still complete is taken up again; in all other cases the
  // detail page opens. This also holds for a readOnly card, which loses its buttons but not its
  // press.
  const open = () => {
    if (isSaved(item) && mayRecord(item)) resumeTask(navigation, item);
    else openTask(navigation, { pointId, inspectionId: id, projectId: storage.loadProject() });
  };
  return (
    <RecordCard
      label={name}
      title={`${getTypeName(item.taskType)} ${getShowDate(item)}`}
      state={<StateTag {...getStateTag(item)} />}
      lines={[
        `${t('点位类型:')} ${pointTypeName}`,
        `${t('标段:')} ${segmentName}`,
        `${t('区域/位置:')} ${treePathName}`,
      ]}
      actions={readOnly ? [] : cardActions(navigation, item)}
      onPress={open}
    >
      <AppText numberOfLines={3} style={styles.name}>{`${t('巡视点名称:')} ${name}`}</AppText>
      {!!item.unsent?.problem && <AppText style={styles.problem}>{item.unsent.problem}</AppText>}
    </RecordCard>
  );
}

const styles = StyleSheet.create({
  name: { color: color.text, fontSize: font.value, fontWeight: 'bold' },
  problem: { color: color.errorText, fontSize: font.body },
});

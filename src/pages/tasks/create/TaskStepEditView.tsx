/*
 * Edits one step of a new task and keeps no state of its own. Duration and people are read from
 * stepInfo through periodOf, processorsOf and copiedOf. A change builds a new step, which goes to
 * onStepChange and must come back as stepInfo to become visible.
 */
import { StyleSheet, View } from 'react-native';
import { t } from '#/core/i18n';
import { AppTheme } from '#/core/theme';
import { color, font, space } from '#/core/tokens';
import { SelectOrgUsersView } from '#/forms/persons/personViews';
import type { Person } from '#/services/people';
import type { TaskStep } from '#/services/tasks';
import { AppText } from '#/widgets/AppText';
import { NumberStepperRow } from '#/widgets/rows/NumberStepperRow';
import { copiedOf, periodOf, processorsOf, withCopied, withProcessors } from './taskBody';

interface PersonRowProps {
  title: string;
  /**
   * Set for the people who act, left out for those copied in. Whether the form may be sent is
   * decided by valid in TaskCreatePage, which does not read this flag.
   */
  required?: boolean;
  selectedList: readonly Person[];
  callback: (people: readonly Person[]) => void;
}

/**
 * A missing selection reaches the callback as an empty list, so that withProcessors and withCopied
 * can map over it. They then clear the ids and names of the step.
 */
const TaskPersonRowView = ({ title, required, selectedList, callback }: PersonRowProps) => (
  <SelectOrgUsersView
    title={title}
    required={required}
    showStar={required}
    value={selectedList}
    selectCallback={(people) => callback(people ?? [])}
  />
);

interface Props {
  /**
   * The next edit is spread over this step, so a parent that passes an outdated one loses the
   * earlier change.
   */
  stepInfo: TaskStep;
  onStepChange: (step: TaskStep) => void;
}

/** A step of a new task: its duration, the people who act on it, and those who only read it. */
export function TaskStepEditView({ stepInfo, onStepChange }: Props) {
  // Number and subject fall back to empty text if missing, and an empty remark drops its whole
  // line.
  const { orderno, subject, remark } = stepInfo;
  return (
    <View style={styles.step}>
      <AppText style={styles.head}>
        {t('步骤')}
        <AppText style={[styles.number, { color: AppTheme.primaryColor }]}>{` ${orderno ?? ''}`}</AppText>
        {`: ${subject ?? ''}`}
      </AppText>
      {!!remark && <AppText style={styles.remark}>{`${t('步骤说明：')}${remark}`}</AppText>}
      <NumberStepperRow
        title={t('期限（天）')}
        min={1}
        value={periodOf(stepInfo)}
        onItemUpdate={(period) => onStepChange({ ...stepInfo, period })}
      />
      <TaskPersonRowView
        title={t('执行人')}
        required
        selectedList={processorsOf(stepInfo)}
        callback={(people) => onStepChange(withProcessors(stepInfo, people))}
      />
      <TaskPersonRowView
        title={t('抄送人')}
        selectedList={copiedOf(stepInfo)}
        callback={(people) => onStepChange(withCopied(stepInfo, people))}
      />
    </View>
  );
}

const styles = StyleSheet.create({
  step: { marginTop: 10, backgroundColor: color.row },
  head: { paddingHorizontal: space.row, paddingTop: 12, fontSize: font.value, color: color.text },
  number: { fontSize: 22, fontWeight: 'bold' },
  remark: { paddingHorizontal: space.row, paddingVertical: 6, fontSize: font.body, color: color.textSecond },
});

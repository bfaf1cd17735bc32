import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import { formatUnixtimestamp } from '#/core/constants';
import { t } from '#/core/i18n';
import { joinWords } from '#/core/punctuation';
import { color, space } from '#/core/tokens';
import { AttachmentsView } from '#/forms/media/AttachmentsView';
import type { ProgressInfo } from '#/services/bills';
import { InspectionProgressItemView } from './InspectionProgressItemView';
import type { StateColours } from './RecordCard';

/** A step of a record's history. Its level and deadline are texts for display. */
export interface HistoryStep extends Omit<ProgressInfo, 'billType' | 'flawLevel' | 'lastRectificationDate'> {
  /** Name of the step. */
  billType: string;
  flawLevel?: string;
  deadline?: string;
  deadlineTitle?: string;
  isOverdue?: boolean;
  /** The measures that were taken. */
  rectification?: string;
  /** The step describes the subject of the record, so its text is emphasised. */
  isSubject?: boolean;
  /** Colours of the tag with the step's name. */
  colours?: StateColours;
}

interface Props {
  step: HistoryStep;
  onPress?: () => void;
  /** Title above the attachments. */
  attachmentsTitle?: string;
  /** Shown above the text and the photos. */
  children?: ReactNode;
}

/** Who did what and when, with photos, videos and attachments. */
export function HistoryEntry({ step, onPress, attachmentsTitle = t('附件'), children }: Props) {
  const { handlerName = '', coperationName, files = [], videos = [], attachmentFiles } = step;
  const lines = [
    [t('整改措施：'), step.rectification],
    [t('整改要求：'), step.rectificationDescription],
    [t('隐患程度：'), step.flawLevel],
    [step.deadlineTitle ?? t('整改期限：'), step.deadline],
  ];
  return (
    <View role="listitem" style={styles.entry}>
      <InspectionProgressItemView
        showType="user"
        userName={coperationName ? `${handlerName}-${coperationName}` : handlerName}
        userPhone={step.phone}
        actionDate={formatUnixtimestamp(step.commitTime)}
        actionText={joinWords(step.delayed ? t('超期') : '', t(step.billType))}
        actionColours={step.colours}
        onPress={onPress}
      />
      {children}
      {!!step.description && (
        <InspectionProgressItemView showType="description" description={step.description} strong={step.isSubject} />
      )}
      <InspectionProgressItemView
        showType="images"
        urls={[...files, ...videos.map((video) => ({ ...video, type: 'video' }))]}
      />
      <AttachmentsView title={attachmentsTitle} files={attachmentFiles} style={styles.attachments} />
      {lines.map(
        ([label, text]) =>
          !!text && (
            <InspectionProgressItemView
              key={label}
              showType="line"
              leftTitle={label}
              content={text}
              alarming={step.isOverdue && text === step.deadline}
            />
          ),
      )}
    </View>
  );
}

const styles = StyleSheet.create({
  entry: { paddingTop: 12, paddingBottom: 16, borderBottomWidth: 1, borderColor: color.lineDay },
  attachments: { marginLeft: 45, paddingHorizontal: space.row, paddingTop: 6 },
});

/*
 * Renders what has happened to a problem as history entries. `Finding` draws the original report
 * and `Procedures` one entry for each later step, both by mapping the fields of the service to the
 * step that `HistoryEntry` takes. The wording of roles and days is kept here too, and the list's
 * cards share `dayOf`.
 */
import { View } from 'react-native';
import { tagOf } from '#/core/constants';
import { formatDate } from '#/core/date';
import { t } from '#/core/i18n';
import { space } from '#/core/tokens';
import { HistoryEntry, StateTag } from '#/records';
import type { QuestionProcedure, SeasonInspectionQuestion } from '#/services/periodicInspections';

/** The role of the person behind each type of entry. */
const roles: Record<string, string> = {
  Rectification: '整改人',
  Review: '复查人',
  Confirm: '确认人',
  Recheck: '复核人',
  Examine: '抽检人',
};

/**
 * An unknown type gives an empty string, so callers need not handle undefined.
 */
export const roleOf = ({ billType }: Pick<QuestionProcedure, 'billType'>): string => roles[billType] ?? '';

/**
 * The types of entry that show a verdict tag. Rectifications and reviews show none, whatever their
 * `qualified` says.
 */
const verdicts = ['Confirm', 'Recheck', 'Examine'];

/** Deadlines have no time of day. */
export const dayOf = (time?: number) => formatDate(time, 'yyyy-MM-dd');

/** The finding, with its deadline. */
export const Finding = ({ problem }: { problem: SeasonInspectionQuestion }) => (
  <View role="list" aria-label={t('检查情况')}>
    <HistoryEntry
      step={{
        id: problem.id,
        handlerName: problem.creatorName,
        coperationName: problem.userDeptName,
        commitTime: problem.createTime,
        billType: '检查人',
        isSubject: true,
        description: problem.description,
        files: problem.files,
        videos: problem.videos,
        rectification: problem.rectificationMeasurement,
        deadline: dayOf(problem.rectificationDate),
      }}
    />
  </View>
);

/**
 * One step after the finding. A rectification shows no deadline even if its data holds a date;
 * other types show theirs.
 */
function ProcedureEntry({ procedure }: { procedure: QuestionProcedure }) {
  const { id, billType, description, files, videos, docs, qualified } = procedure;
  // A missing `qualified` reads as failed just like false, so this text means something only for
  // the types in `verdicts`.
  const verdict = qualified ? '合格' : '不合格';
  const colours = tagOf(verdict);
  return (
    <HistoryEntry
      step={{
        id,
        handlerName: procedure.creatorName,
        coperationName: procedure.userDeptName,
        commitTime: procedure.createTime,
        billType: roleOf(procedure),
        description,
        files,
        videos,
        attachmentFiles: docs,
        deadline: billType === 'Rectification' ? undefined : dayOf(procedure.rectificationDate),
      }}
    >
      {verdicts.includes(billType) && colours && (
        <View style={{ alignItems: 'flex-end', paddingHorizontal: space.row }}>
          <StateTag text={t(verdict)} colours={colours} />
        </View>
      )}
    </HistoryEntry>
  );
}

/** What has been done about the problem since. */
export const Procedures = ({ problem }: { problem: SeasonInspectionQuestion }) => (
  <View role="list" aria-label={t('处理记录')}>
    {problem.questionProcedures?.map((procedure) => (
      <ProcedureEntry key={procedure.id} procedure={procedure} />
    ))}
  </View>
);

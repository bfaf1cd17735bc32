import { getProcessFeedbackReasons } from '#/services/plans';
import { useRecords } from '#/widgets/lists/useRecords';

/** The names of reasons why a node is late; a code that nobody knows stands for itself. */
export function useReasonNames() {
  const { records } = useRecords({ load: getProcessFeedbackReasons, query: null });
  return (codes: string[] = []) =>
    codes.map((code) => records.find((reason) => reason.code === code)?.name ?? code).join(' ');
}

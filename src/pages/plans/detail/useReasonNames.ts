import { getProcessFeedbackReasons } from '#/services/plans';
import { useRecords } from '#/widgets/lists/useRecords';

/** Translates the codes of delay reasons into names. An unknown code is shown as it is. */
export function useReasonNames() {
  const { records } = useRecords({ load: getProcessFeedbackReasons, query: null });
  return (codes: string[] = []) =>
    codes.map((code) => records.find((reason) => reason.code === code)?.name ?? code).join(' ');
}

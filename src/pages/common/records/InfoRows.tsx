import { type InfoRow, InspectionInfoRowView } from './InspectionInfoRowView';

/** The lines of a record, in their order. */
export const InfoRows = ({ rows }: { rows: readonly InfoRow[] }) =>
  rows.map((row, index) => (
    // biome-ignore lint/suspicious/noArrayIndexKey: the lines keep no state, and several may share a title
    <InspectionInfoRowView key={`${row.leftTitle}_${index}`} {...row} />
  ));

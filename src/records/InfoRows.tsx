import { nameOf } from '#/choosers/people/showName';
import { type InfoRow, InspectionInfoRowView, titleWidth } from './InspectionInfoRowView';

/** Rows without content are not shown. */
const saysAnything = ({ showType, content, data = [], contentList = [] }: InfoRow): boolean => {
  switch (showType) {
    case 'line':
    case 'history':
      return true;
    case 'userItems':
      return data.some(nameOf);
    case 'multiLineContent':
      return contentList.length > 0;
    default:
      return content === 0 || !!content;
  }
};

/** The labelled rows of a record. */
export const InfoRows = ({ rows }: { rows: readonly InfoRow[] }) => {
  const shown = rows.filter(saysAnything);
  const letters = titleWidth(shown);
  return shown.map((row, index) => (
    // biome-ignore lint/suspicious/noArrayIndexKey: the lines keep no state, and several may share a title
    <InspectionInfoRowView key={`${row.leftTitle}_${index}`} {...row} letters={letters} />
  ));
};

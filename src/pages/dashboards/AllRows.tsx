import type { ComponentProps } from 'react';
import { InfoRows } from '#/records';

/** Labelled rows. Rows without content are shown too, so that the user sees what is missing. */
export const AllRows = ({ rows }: ComponentProps<typeof InfoRows>) => (
  <InfoRows rows={rows.map((row) => ({ ...row, content: row.content === 0 ? 0 : row.content || ' ' }))} />
);

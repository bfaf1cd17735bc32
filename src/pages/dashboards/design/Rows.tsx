import type { ReactNode } from 'react';
import { PendingView } from '#/transport/network/PendingView';
import { useRecord } from '#/widgets/lists/useRecord';

/** Loads a single list, so that an error in one list doesn't hide the others. */
export const useRows = <Row,>(load: () => Promise<Row[]>) =>
  useRecord({ load: async () => ({ rows: await load() }), query: null });

export type LoadedRows<Row> = Pick<ReturnType<typeof useRows<Row>>, 'record' | 'error' | 'retry'>;

interface Props<Row> {
  of: LoadedRows<Row>;
  children: (rows: Row[]) => ReactNode;
}

/** Draws the content of a list once it is loaded. */
export const Rows = <Row,>({ of: { record, error, retry }, children }: Props<Row>) =>
  record ? children(record.rows) : <PendingView error={error} onRetry={retry} />;

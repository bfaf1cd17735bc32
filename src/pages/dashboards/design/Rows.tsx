import type { ReactNode } from 'react';
import { PendingView } from '#/transport/network/PendingView';
import { useRecord } from '#/widgets/lists/useRecord';

/** Each list loads by itself, so that one failure leaves the others in sight. */
export const useRows = <Row,>(load: () => Promise<Row[]>) =>
  useRecord({ load: async () => ({ rows: await load() }), query: null });

export type LoadedRows<Row> = Pick<ReturnType<typeof useRows<Row>>, 'record' | 'error' | 'retry'>;

interface Props<Row> {
  of: LoadedRows<Row>;
  children: (rows: Row[]) => ReactNode;
}

/** What is made of a list, once it is there. */
export const Rows = <Row,>({ of: { record, error, retry }, children }: Props<Row>) =>
  record ? children(record.rows) : <PendingView error={error} onRetry={retry} />;

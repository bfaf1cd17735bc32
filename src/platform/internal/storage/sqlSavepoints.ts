/** Runs a task as one transaction, which is rolled back if the task throws. Tasks can be nested. */
export const savepoints = (execute: (sql: string) => void) => {
  let depth = 0;
  return <T>(task: () => T): T => {
    const name = `step${depth}`;
    execute(`SAVEPOINT ${name}`);
    depth += 1;
    try {
      const result = task();
      if (result instanceof Promise) throw new Error('A transaction cannot wait for a promise');
      execute(`RELEASE ${name}`);
      return result;
    } catch (error) {
      execute(`ROLLBACK TO ${name}`);
      execute(`RELEASE ${name}`);
      throw error;
    } finally {
      depth -= 1;
    }
  };
};

/** Only `transaction` may start transactions, because it records the changes to be stored. */
export const refuseTransactionSql = (sql: string): void => {
  if (/^\s*(begin|commit|end|rollback|savepoint|release)\b/i.test(sql)) {
    throw new Error('Transactions are made by transaction(), not by SQL');
  }
};

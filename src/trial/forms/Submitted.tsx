import { AppText } from '#/widgets/AppText';

/** Shows what a form has submitted. */
export const Submitted = ({ values }: { values?: object }) =>
  values ? (
    <AppText role="status" style={{ padding: 20 }}>
      {JSON.stringify(values)}
    </AppText>
  ) : null;

import { AppText } from '#/widgets/AppText';

/** What a form has sent, for those who try it. */
export const Submitted = ({ values }: { values?: object }) =>
  values ? (
    <AppText role="status" style={{ padding: 20 }}>
      {JSON.stringify(values)}
    </AppText>
  ) : null;

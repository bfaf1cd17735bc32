import { StyleSheet } from 'react-native';
import { strangerAt } from '#/core/hosts';
import { t } from '#/core/i18n';
import { font, space, stateTag } from '#/core/tokens';
import { AppText } from '../AppText';

/** Names the host of a page below a header, since strangers call their pages what they like. Own pages need no name. */
export const StrangerBar = ({ address }: { address: string }) => {
  const host = strangerAt(address);
  return host ? (
    <AppText role="heading" aria-level={2} style={styles.bar}>
      {t('外部网页：{{host}}', { host })}
    </AppText>
  ) : null;
};

const styles = StyleSheet.create({
  bar: {
    paddingHorizontal: space.row,
    paddingVertical: 6,
    textAlign: 'center',
    color: stateTag.waiting.text,
    backgroundColor: stateTag.waiting.ground,
    fontSize: font.note,
  },
});

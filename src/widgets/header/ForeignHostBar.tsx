import { StyleSheet } from 'react-native';
import { foreignHost } from '#/core/hosts';
import { t } from '#/core/i18n';
import { font, space, stateTag } from '#/core/tokens';
import { AppText } from '../AppText';

/** Shows the host of a foreign page below the header, because such a page can choose any title. */
export const ForeignHostBar = ({ address }: { address: string }) => {
  const host = foreignHost(address);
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

import { StyleSheet, View } from 'react-native';
import { EditionConfig } from '#/core/edition';
import { t } from '#/core/i18n';
import { color, font, radius, size } from '#/core/tokens';
import { AppText } from '#/widgets/AppText';
import { CheckIcon } from '#/widgets/icons/CheckIcon';
import { TouchTarget } from '#/widgets/TouchTarget';
import { TextLink } from './TextLink';

interface Props {
  agreed: boolean;
  /** The user has tried to log in without agreeing. */
  isMissing: boolean;
  /** A press on the text beside the checkbox also counts. */
  textCounts: boolean;
  onChange: (agreed: boolean) => void;
  onShowPolicy: () => void;
}

export function ConsentRow({ agreed, isMissing, textCounts, onChange, onShowPolicy }: Props) {
  const text = t('我已仔细阅读并同意');
  return (
    <View style={[styles.row, isMissing && styles.missing]}>
      <TouchTarget
        role="checkbox"
        aria-checked={agreed}
        aria-invalid={isMissing}
        aria-label={text}
        reach={0}
        style={styles.mark}
        onPress={() => onChange(!agreed)}
      >
        <CheckIcon selected={agreed} />
      </TouchTarget>
      <AppText
        style={[styles.text, isMissing && styles.missingText]}
        onPress={textCounts ? () => onChange(!agreed) : undefined}
      >
        {text}
      </AppText>
      <TextLink small text={t(EditionConfig.getPrivateDisplayName())} onPress={onShowPolicy} />
    </View>
  );
}

const styles = StyleSheet.create({
  row: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', justifyContent: 'center' },
  mark: { width: 36, height: size.target, alignItems: 'center', justifyContent: 'center' },
  // Spaces at the end of a text have no width.
  text: { marginRight: 3, fontSize: font.note },
  missing: { paddingRight: 12, borderRadius: radius.card, backgroundColor: color.errorGround },
  missingText: { color: color.errorText },
});

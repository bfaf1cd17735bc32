import { Image, ScrollView, StyleSheet } from 'react-native';
import { t } from '#/core/i18n';
import { color, font, inColumn, space } from '#/core/tokens';
import { AppText } from '#/widgets/AppText';
import { ActionButton } from '#/widgets/buttons/ActionButton';
import { loadIcon } from '#/widgets/icons/icons';

interface Props {
  onCreate: () => void;
  onCancel?: () => void;
}

/** Shown to users who may create projects, but have none yet. */
export const NoProjectTipView = ({ onCreate, onCancel }: Props) => (
  <ScrollView contentContainerStyle={styles.content}>
    <Image source={loadIcon('empty_data')} style={styles.picture} resizeMode="contain" />
    <AppText style={styles.text}>
      {t('请先联系系统管理员创建项目，团队成员可以在新项目中展开项目的跟进、管理、模型、图纸的查看编辑等工作。')}
    </AppText>
    <ActionButton text={t('创建项目')} isDisabled={() => false} onPress={onCreate} />
    {onCancel && (
      <AppText role="button" style={styles.later} onPress={onCancel}>
        {t('稍后创建')}
      </AppText>
    )}
  </ScrollView>
);

const styles = StyleSheet.create({
  content: { flexGrow: 1, ...inColumn.form, padding: 40 },
  picture: { width: '100%', height: 'auto', aspectRatio: 924 / 345 },
  text: {
    marginVertical: space.target,
    paddingBottom: space.target,
    borderBottomWidth: 1,
    borderColor: color.line,
    color: color.textSecond,
    fontSize: font.body,
  },
  later: { paddingVertical: space.target, color: color.hint, fontSize: font.body, textAlign: 'center' },
});

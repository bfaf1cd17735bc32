import type { ReactNode } from 'react';
import { ScrollView, StyleSheet, View } from 'react-native';
import { t } from '#/core/i18n';
import type { MaybeNavigator } from '#/core/session';
import { font, inColumn, space } from '#/core/tokens';
import { AppText } from '#/widgets/AppText';
import { StatusActionButton } from '#/widgets/buttons/StatusActionButton';
import { Page } from '#/widgets/Page';

export interface Trial {
  title: string;
  onClick: () => void;
  enabled?: boolean;
}

interface Props {
  navigation: MaybeNavigator;
  title: string;
  heading?: string;
  trials: readonly Trial[];
  right?: ReactNode;
  /** The result of the last test. */
  children?: ReactNode;
}

/** Buttons for tests on a device, for support and developers. */
export const TrialButtons = ({ navigation, title, heading, trials, right, children }: Props) => (
  <Page navigation={navigation} title={title} right={right}>
    <ScrollView contentContainerStyle={styles.content}>
      <AppText style={styles.title}>{heading ?? t('测试功能入口')}</AppText>
      <View style={styles.trials}>
        {trials
          .filter(({ enabled = true }) => enabled)
          .map((trial) => (
            <StatusActionButton key={trial.title} text={t(trial.title)} style={styles.trial} onClick={trial.onClick} />
          ))}
      </View>
      {children}
    </ScrollView>
  </Page>
);

const styles = StyleSheet.create({
  content: { ...inColumn.form, padding: space.card, gap: space.row },
  title: { fontSize: font.value, textAlign: 'center' },
  trials: { flexDirection: 'row', flexWrap: 'wrap', justifyContent: 'center', gap: space.row },
  trial: { height: 40, flexGrow: 1, minWidth: 160 },
});

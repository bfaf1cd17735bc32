/*
 * Switches between a form that places its own fields, one drawn from a configuration, and a list
 * of records. The three buttons set one state value, and exactly one of the samples is mounted at
 * a time.
 */
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { color } from '#/core/tokens';
import type { FormNavigation } from '#/forms/engine';
import { StatusActionButton } from '#/widgets/buttons/StatusActionButton';
import { PageHeader } from '#/widgets/header/PageHeader';
import { ComposedForm } from './ComposedForm';
import { ConfiguredForm } from './ConfiguredForm';
import { RecordsTrial } from './RecordsTrial';

/** Both kinds of form without a feature around them. Only available in a client for tests. */
export default function FormTrialPage({
  navigation,
  route,
}: {
  navigation: FormNavigation;
  /**
   * Only the composed form receives the parameters, which it registers together with its kept
   * content.
   */
  route: { params?: object };
}) {
  // Changing the kind unmounts the previous sample, so its component state is gone when the user
  // returns to it.
  const [kind, setKind] = useState<'composed' | 'configured' | 'records'>('composed');
  return (
    <View style={styles.page}>
      <PageHeader title="表单" onBack={() => navigation.goBack()} />
      <View style={styles.kinds}>
        <StatusActionButton text="页面表单" onClick={() => setKind('composed')} />
        <StatusActionButton text="配置表单" onClick={() => setKind('configured')} />
        <StatusActionButton text="记录列表" onClick={() => setKind('records')} />
      </View>
      {kind === 'composed' && <ComposedForm navigation={navigation} params={route.params} />}
      {kind === 'configured' && <ConfiguredForm navigation={navigation} />}
      {kind === 'records' && <RecordsTrial />}
    </View>
  );
}

const styles = StyleSheet.create({
  page: { flex: 1, backgroundColor: color.page },
  kinds: { flexDirection: 'row', justifyContent: 'center', gap: 20, padding: 10 },
});

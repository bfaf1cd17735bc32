/*
 * Shows hazard items in one of two modes, chosen by `isSelectPage`: a tree in which items are
 * ticked, or a tab for browsing them. Ticks live in local state that starts from `selectedList`.
 * The caller learns of them when the confirm button passes the list to `callback` and goes back.
 * Leaving through the header drops the changes.
 */
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { rememberUsed } from '#/choosers/checkpoints/lastUsedItems';
import { t } from '#/core/i18n';
import { type Navigator, storage } from '#/core/session';
import { color } from '#/core/tokens';
import { kindOfHazards } from '#/forms/checks/kindOfHazards';
import { toggled } from '#/forms/texts/checkEntries';
import { FootBar } from '#/records';
import type { HazardItem } from '#/services/bills';
import { PageHeader } from '#/widgets/header/PageHeader';
import { AboveKeyboard } from '#/widgets/inputs/AboveKeyboard';
import { hazardItemTitle } from '../settings/safety';
import { HazardItemTab } from './HazardItemTab';
import { HazardItemTree } from './HazardItemTree';

interface Params {
  /** The user ticks the items instead of opening them. */
  isSelectPage?: boolean;
  selectedList?: readonly Partial<HazardItem>[];
  callback?: (items: Partial<HazardItem>[]) => void;
  /** The name of a type of hazard. Only its items are offered. */
  type?: string;
  service?: string;
  title?: string;
}

interface Props {
  navigation: Navigator;
  route: { params?: Params };
}

/** The user chooses the checked items for a form, any number at a time. */
export default function SafetyPointListPage({ navigation, route }: Props) {
  const { isSelectPage, selectedList = [], callback, type, service, title } = route.params ?? {};
  // The type is derived from the title, so a caller gets 'practice' by passing exactly the
  // translated practice title. A different or missing title gives 'inspection'.
  const inspectionType = title === t(hazardItemTitle('practice')) ? 'practice' : 'inspection';
  const [ticked, setTicked] = useState(selectedList);
  // Keeps the last used items of different services apart: without a service the key is 'safety',
  // with service 'x' it is 'safetyx'.
  const remembered = `safety${service ?? ''}`;
  // An empty list is confirmed like any other, so the user can also clear an earlier choice. The
  // callback gets a copy, because the ticked list is readonly state.
  const confirm = () => {
    rememberUsed(remembered, ticked);
    callback?.([...ticked]);
    storage.goBack(navigation);
  };
  return (
    <View style={styles.page}>
      <PageHeader title={title || t('检查项')} onBack={() => storage.goBack(navigation)} />
      {isSelectPage ? (
        <AboveKeyboard>
          <HazardItemTree
            {...{ inspectionType, service, type, remembered, ticked }}
            onItem={(item) => setTicked((before) => toggled(before, item))}
          />
          <FootBar
            note={[t('已选{{count}}项', { count: ticked.length }), kindOfHazards(ticked)].filter(Boolean).join(' · ')}
            actions={[{ text: t('确定'), tone: 'main', onPress: confirm }]}
          />
        </AboveKeyboard>
      ) : (
        <HazardItemTab navigation={navigation} type={inspectionType} />
      )}
    </View>
  );
}

const styles = StyleSheet.create({ page: { flex: 1, backgroundColor: color.page } });

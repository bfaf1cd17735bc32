/*
 * Shows emergency contacts as one tab for each category, with a list of people in each tab whose
 * phone number can be tapped to call. The categories are requested first, and the pending view
 * fills the page until they arrive or when the request fails. A tab's state is its category id,
 * which travels through the listing's query into the request for the members. The two exported
 * pages share one component and differ only in whether they pass a project id.
 */
import { useMemo } from 'react';
import { Image, Pressable, StyleSheet, View } from 'react-native';
import { t } from '#/core/i18n';
import { type Navigator, storage } from '#/core/session';
import { AppTheme } from '#/core/theme';
import { color, font, size, space } from '#/core/tokens';
import { callNumber } from '#/records/callNumber';
import {
  type EmergencyContact,
  getEmergencyCategories,
  getEmergencyCategoryMembers,
} from '#/services/siteRecords/emergencyContacts';
import { PendingView } from '#/transport/network/PendingView';
import { AppText } from '#/widgets/AppText';
import { loadIcon } from '#/widgets/icons/icons';
import { StateTabs } from '#/widgets/lists/StateTabs';
import { useRecord } from '#/widgets/lists/useRecord';
import { NoDataView } from '#/widgets/NoDataView';
import { Page } from '#/widgets/Page';
import { listing } from '../base/listing';

/**
 * A missing company or job is dropped before joining, so the line has no stray space. Without a
 * phone number the whole pressable is left out, so callNumber never gets an empty value.
 */
const Contact = ({ record: { userName, companyName, job, phone } }: { record: EmergencyContact }) => (
  <View style={styles.row}>
    <View style={[styles.circle, { backgroundColor: AppTheme.fourthColor }]}>
      <Image source={loadIcon('icon_ren_yuan')} style={styles.icon} tintColor={AppTheme.imageTintColor} />
    </View>
    <View style={styles.texts}>
      <AppText style={styles.name}>{userName}</AppText>
      <AppText style={styles.about}>{[companyName, job].filter(Boolean).join(' ')}</AppText>
    </View>
    {!!phone && (
      <Pressable
        role="link"
        style={({ pressed }) => [styles.phone, pressed && styles.pressed]}
        onPress={() => void callNumber(phone)}
      >
        <AppText style={[styles.name, { color: AppTheme.labelTextActionColor }]}>{phone}</AppText>
      </Pressable>
    )}
  </View>
);

/**
 * The page number is ignored because the request for members takes only the project and the
 * category.
 */
const contacts = listing<EmergencyContact>({
  // The query is loosely typed, so the values are cast back here. The id is the tab's state, set
  // below from the category.
  load: (_page, { projectId, id }) =>
    getEmergencyCategoryMembers({ projectId: projectId as string | undefined, id: String(id) }),
  Card: Contact,
});

/** Emergency contacts, with a tab for each type of incident. */
function EmergencyContacts({ navigation, projectId }: { navigation: Navigator; projectId?: string }) {
  // The project id is undefined for the enterprise page, and the request is then made without one.
  const { record, error, retry } = useRecord({ load: () => getEmergencyCategories({ projectId }), query: projectId });
  // Stays undefined until there is a record, which keeps "not loaded yet" apart from "loaded but
  // empty". A category with id 7 becomes a tab with state '7'.
  const tabs = useMemo(() => record?.map(({ id, name = '' }) => ({ title: name, state: String(id) })), [record]);
  // The fallback for undefined tabs, both while loading and after an error. An empty array
  // replaces it with the no-data view, and a filled one shows the tabs instead.
  let content = <PendingView error={error} onRetry={retry} />;
  if (tabs && !tabs.length) content = <NoDataView />;
  return (
    <Page navigation={navigation} title={t('应急通讯')} column="full">
      {tabs?.length ? (
        <StateTabs
          tabs={tabs}
          renderList={({ state }) => <contacts.View navigation={navigation} query={{ projectId, id: state }} />}
        />
      ) : (
        content
      )}
    </Page>
  );
}

interface Props {
  navigation: Navigator;
}

export const EnterpriseEmergencyContactView = ({ navigation }: Props) => <EmergencyContacts navigation={navigation} />;

/**
 * The project is read from storage on each render, not taken from the route.
 */
export const ProjectEmergencyContactView = ({ navigation }: Props) => (
  <EmergencyContacts navigation={navigation} projectId={storage.loadProject()} />
);

/**
 * Half of this is the corner radius (47 / 2 = 23.5), which makes the square a circle.
 */
const CIRCLE = 47;

const styles = StyleSheet.create({
  row: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 12,
    paddingHorizontal: space.card,
    paddingVertical: 10,
    backgroundColor: color.row,
    borderBottomWidth: 1,
    borderColor: color.line,
  },
  circle: { width: CIRCLE, height: CIRCLE, borderRadius: CIRCLE / 2, alignItems: 'center', justifyContent: 'center' },
  icon: { width: 30, height: 30 },
  texts: { flex: 1, gap: 4 },
  name: { color: color.text, fontSize: font.value, fontWeight: 'bold' },
  about: { color: color.textSecond, fontSize: font.body },
  phone: { minHeight: size.target, justifyContent: 'center' },
  pressed: { opacity: 0.5 },
});

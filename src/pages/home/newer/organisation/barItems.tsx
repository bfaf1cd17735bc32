/*
 * Supplies header items for the home tabs: two that show and change the current organisation, and
 * a greeting with the user's name. The organisation items read their own part of the home data, so
 * the dashboard and the apps can have different organisations. A press opens SelectOrgPage with
 * the present choice and the setter as its callback, and the new name comes back through the home
 * data.
 */
import { Image, Pressable, StyleSheet, View } from 'react-native';
import { t } from '#/core/i18n';
import { storage } from '#/core/session';
import { font, size } from '#/core/tokens';
import type { BarViewProps } from '#/shell/menu';
import { AppText } from '#/widgets/AppText';
import { useBarTint } from '#/widgets/header/BarItem';
import { loadIcon } from '#/widgets/icons/icons';
import { useHomeData } from '../data/HomeData';
import type { ChosenOrg } from '../data/orgMenu';

/** The name of the organisation in the header. A press opens the list of organisations. */
function OrgSelectTitleView({ orgData, onPress }: { orgData?: ChosenOrg; onPress: () => void }) {
  const tint = useBarTint();
  return (
    <View role="heading" aria-level={1}>
      <Pressable role="button" style={({ pressed }) => [styles.title, pressed && styles.pressed]} onPress={onPress}>
        <AppText numberOfLines={1} style={[styles.name, { color: tint }]}>
          {orgData?.name || t('默认数据')}
        </AppText>
        <Image
          source={loadIcon('icon_nav_full_arrow_down')}
          style={styles.arrow}
          tintColor={tint}
          resizeMode="contain"
        />
      </Pressable>
    </View>
  );
}

export function OrgDashboardBarItem() {
  const { orgData, setCurrentOrg } = useHomeData().dashboard;
  // This item takes no navigation prop, so it passes null where the other one passes its own. No
  // tabs are requested, so the page shows the tree.
  const choose = () =>
    storage.pushNext(null, 'SelectOrgPage', { type: 'DASHBOARD', selectedOrg: orgData, callback: setCurrentOrg });
  return <OrgSelectTitleView orgData={orgData} onPress={choose} />;
}

export function OrgWorksBarItem({ navigation }: BarViewProps) {
  const { apps, portalData } = useHomeData();
  const { orgData, setCurrentOrg } = apps;
  // With "WORKS" the tree accepts only projects, so the tabs are needed to reach the enterprise.
  // The portal entries give them their names.
  const choose = () =>
    storage.pushNext(navigation, 'SelectOrgPage', {
      type: 'WORKS',
      showFilter: true,
      portalData,
      selectedOrg: orgData,
      callback: setCurrentOrg,
    });
  return <OrgSelectTitleView orgData={orgData} onPress={choose} />;
}

export function OrgTitleBarItem() {
  const tint = useBarTint();
  // If the user info or the account is missing, the greeting stays without a name instead of
  // failing.
  const name = storage.loadUserInfo()?.accountInfo?.name ?? '';
  return (
    <AppText role="heading" aria-level={1} numberOfLines={1} style={[styles.greeting, { color: tint }]}>
      {`Hi，${name}`}
    </AppText>
  );
}

const styles = StyleSheet.create({
  title: { minHeight: size.target, flexDirection: 'row', alignItems: 'center', gap: 6, paddingHorizontal: 12 },
  pressed: { opacity: 0.5 },
  name: { maxWidth: 220, fontSize: font.title, fontWeight: 'bold' },
  arrow: { width: 12, height: 12 },
  greeting: { paddingHorizontal: 12, fontSize: font.dialogButton, fontWeight: 'bold' },
});

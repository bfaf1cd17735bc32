/*
 * Shows the terms of a share as rows and lets the user edit them one at a time. Each edit hands a
 * complete new set of terms to change, which asks the server for a new share, so share is
 * undefined for a while and the password row shows "…". The terms on screen come from the hook and
 * not from local state. A tap on a target passes on the promise from get(), so the user can choose
 * a target before the share exists.
 */
import { Image, Pressable, StyleSheet, View } from 'react-native';
import { t } from '#/core/i18n';
import { color, font, size } from '#/core/tokens';
import { AppText } from '#/widgets/AppText';
import { loadIcon } from '#/widgets/icons/icons';
import { BimSwitch } from '#/widgets/inputs/BimSwitch';
import { RowMenu } from '#/widgets/RowMenu';
import { SheetTitle } from '#/widgets/sheets/SheetTitle';
import type { SharePanelProps } from './ShareLinkPanel';
import { ShareTargets } from './ShareTargets';
import { useStandardShare } from './useStandardShare';

/**
 * The undefined entry stands for a link without an end date. It must stay a real entry, because
 * the menu is built from this list.
 */
const periods = [1, 7, 30, undefined];
/**
 * 0 would also read as permanent, which agrees with make: it sends an empty expireTime for any
 * falsy number of days.
 */
const periodText = (days?: number): string => (days ? t('{{days}} 天内有效', { days }) : t('永久有效'));

/** Lets the user choose how long a file is shared, whether it has a password and whether it can be downloaded. */
export function ShareSettingsPanel({ file, onPick, onClose }: SharePanelProps) {
  // If the server refuses a change, terms falls back to the last accepted ones, so a switch can
  // flip back by itself.
  const { terms, share, change, get } = useStandardShare(file);
  // Menu keys are strings, so the choice is found again by converting each period in the same way:
  // '7' gives back 7, and 'undefined' gives back undefined, which removes the limit.
  const choosePeriod = () =>
    RowMenu.sheet(
      periods.map((days) => ({ key: String(days), title: periodText(days), active: days === terms.days })),
      (key) => change({ ...terms, days: periods.find((days) => String(days) === key) }),
      t('有效期设置'),
    );
  return (
    <>
      <SheetTitle title={t('分享')} onClose={onClose} />
      <Pressable role="button" style={({ pressed }) => [styles.row, pressed && styles.pressed]} onPress={choosePeriod}>
        <AppText style={styles.name}>{t('有效期')}</AppText>
        <AppText style={styles.value}>{periodText(terms.days)}</AppText>
        <Image source={loadIcon('icon_doc_markup_right')} style={styles.icon} />
      </Pressable>
      <View style={styles.row}>
        <AppText style={styles.name}>{t('启用密码')}</AppText>
        <BimSwitch
          label={t('启用密码')}
          value={terms.hasPassword}
          onValueChange={(hasPassword) => change({ ...terms, hasPassword })}
        />
      </View>
      {terms.hasPassword && (
        <View style={styles.row}>
          <AppText style={styles.name}>{t('访问密码')}</AppText>
          <AppText style={styles.value}>{share?.password ?? '…'}</AppText>
        </View>
      )}
      <View style={styles.row}>
        <AppText style={styles.name}>{t('下载权限')}</AppText>
        <BimSwitch
          label={t('下载权限')}
          value={terms.mayDownload}
          onValueChange={(mayDownload) => change({ ...terms, mayDownload })}
        />
      </View>
      <ShareTargets onPick={(way) => onPick(way, get())} />
    </>
  );
}

const styles = StyleSheet.create({
  row: {
    minHeight: size.choiceRow,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 8,
    paddingHorizontal: 20,
    borderBottomWidth: 1,
    borderColor: color.line,
    outlineOffset: -2,
  },
  pressed: { backgroundColor: color.line },
  name: { flex: 1, color: color.text, fontSize: font.value },
  value: { color: color.textSecond, fontSize: font.value },
  icon: { width: 18, height: 18 },
});

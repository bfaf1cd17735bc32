/*
 * Shows the current date and time with a large round button that runs the clock-in sequence. A
 * successful run leads to the list of clock-ins, which the header also opens directly. The steps,
 * their notices and their failures are handled in `clockInNow`, so this page needs only its
 * boolean result. The ticking state is kept in two small views, apart from the button and the
 * header.
 */
import { useNavigation } from '@react-navigation/native';
import { useEffect, useState } from 'react';
import { Image, Pressable, ScrollView, StyleSheet, View } from 'react-native';
import { formatDate } from '#/core/date';
import { t } from '#/core/i18n';
import { type Navigator, storage } from '#/core/session';
import { color, font, inColumn, space } from '#/core/tokens';
import { AppText } from '#/widgets/AppText';
import { BarItems } from '#/widgets/header/BarItems';
import { loadIcon } from '#/widgets/icons/icons';
import { Page } from '#/widgets/Page';
import { useOneAtATime } from '#/widgets/useOneAtATime';
import { weekday } from './days';
import { clockInNow } from './sequence';

/**
 * Takes a new `Date` at each tick instead of adding a second, so a late or skipped tick corrects
 * itself at the next one.
 */
const useClock = () => {
  const [now, setNow] = useState(() => new Date());
  useEffect(() => {
    const timer = setInterval(() => setNow(new Date()), 1000);
    // Without this the timer would go on setting state after the view has gone.
    return () => clearInterval(timer);
  }, []);
  return now;
};

/**
 * Calls `useClock` itself, so that a tick renders this text again and not the whole page.
 */
const ClockInTimeView = () => <AppText style={styles.time}>{formatDate(useClock(), 'hh:mm:ss')}</AppText>;

const ClockInDayView = () => {
  // Date and weekday come from the same moment, so they cannot disagree around midnight.
  const now = useClock();
  const text = t('{{date}} 星期{{day}}', { date: formatDate(now, 'yyyy年MM月dd日'), day: weekday(now) });
  return <AppText style={styles.date}>{text}</AppText>;
};

/** The page on which users clock in on site. */
export default function ClockInPage({ navigation }: { navigation: Navigator }) {
  const openRecords = () => storage.pushNext(navigation, 'RecordListPage');
  // A function, not a value: it is called after the sequence has ended, so it answers for that
  // moment and not for the time of the press.
  const { isFocused } = useNavigation();
  // A second press would open a second camera and save a second record.
  const submit = useOneAtATime(async () => {
    // Do not open the records if the user has left the page or opened them in the meantime.
    if ((await clockInNow()) && isFocused()) openRecords();
  });
  return (
    <Page
      navigation={navigation}
      title={t('项目打卡')}
      right={<BarItems.RightBarItem text={t('打卡记录')} onPress={openRecords} />}
    >
      <Image source={loadIcon('icon_clockin_bottom_bg')} style={styles.ground} resizeMode="stretch" />
      <ScrollView contentContainerStyle={styles.body}>
        <AppText role="heading" aria-level={2} style={styles.title}>
          {t('上班打卡')}
        </AppText>
        <View style={styles.day}>
          <Image source={loadIcon('icon_time_black')} style={styles.icon} tintColor={color.hint} />
          <ClockInDayView />
        </View>
        <View style={styles.place}>
          <Pressable
            role="button"
            style={({ pressed }) => [styles.button, pressed && styles.pressed]}
            onPress={() => void submit()}
          >
            <Image source={loadIcon('icon_clockin_circle_bg')} style={styles.circle} />
            <AppText style={styles.text}>{t('打卡')}</AppText>
          </Pressable>
          <ClockInTimeView />
        </View>
      </ScrollView>
    </Page>
  );
}

/**
 * Shared by the button and its background image. The image is positioned absolutely and takes no
 * part in the layout, so the two must have equal sizes for the circle to fill the area that can be
 * pressed.
 */
const SIZE = 184;

const styles = StyleSheet.create({
  ground: { position: 'absolute', left: 0, right: 0, bottom: 0, width: '100%', height: 160 },
  body: { ...inColumn.form, flexGrow: 1, padding: space.row, gap: 12 },
  title: { fontSize: font.title, fontWeight: 'bold', textAlign: 'center' },
  day: { flexDirection: 'row', alignItems: 'center', justifyContent: 'center', gap: 6 },
  icon: { width: 16, height: 16 },
  date: { color: color.textSecond, fontSize: font.value },
  place: { marginTop: 48, alignSelf: 'center', alignItems: 'center' },
  button: { width: SIZE, height: SIZE, alignItems: 'center', justifyContent: 'center' },
  pressed: { opacity: 0.7 },
  circle: { position: 'absolute', width: SIZE, height: SIZE },
  text: { color: color.white, fontSize: 26, fontWeight: 'bold' },
  // Lies over the button, but does not belong to its label, which would otherwise change every second.
  time: { pointerEvents: 'none', position: 'absolute', bottom: 46, color: color.white, fontSize: font.value },
});

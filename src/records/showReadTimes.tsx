/*
 * Opens a dialog with one row per person, in the order of the list passed in: the name, and the
 * time of the first visit or a note that there was none.
 */
import { ScrollView, StyleSheet, View } from 'react-native';
import { nameOf } from '#/choosers/people/showName';
import { formatUnixtimestampYMDHM } from '#/core/constants';
import { t } from '#/core/i18n';
import { color, font } from '#/core/tokens';
import type { BillPersonEntry } from '#/services/bills';
import { AppText } from '#/widgets/AppText';
import { ActionModal } from '#/widgets/dialogs/ActionModal';

/** Shows when each person first opened the bill. */
export const showReadTimes = (people: readonly BillPersonEntry[]): void =>
  ActionModal.modalView(
    t('查阅时间'),
    <ScrollView style={styles.list}>
      {people.map((person) => {
        // An empty result means that the person hasn't opened the bill, and the row then shows
        // 未查阅.
        const time = formatUnixtimestampYMDHM(person.firstBrowseTime);
        // Some entries carry the person's id in `userIdTo` instead of `userId`, so the key falls
        // back to it.
        return (
          <View key={String(person.userId ?? person.userIdTo)} style={styles.person}>
            <AppText style={styles.name}>{nameOf(person)}</AppText>
            <AppText style={styles.time}>{time || t('未查阅')}</AppText>
          </View>
        );
      })}
    </ScrollView>,
  );

/**
 * A long list scrolls within 320 points, and a time that doesn't fit beside a long name wraps
 * below it.
 */
const styles = StyleSheet.create({
  list: { width: '100%', maxHeight: 320 },
  person: {
    flexDirection: 'row',
    flexWrap: 'wrap',
    justifyContent: 'space-between',
    columnGap: 12,
    paddingVertical: 10,
    paddingHorizontal: 16,
  },
  name: { color: color.text, fontSize: font.value },
  time: { color: color.textSecond, fontSize: font.body },
});

/*
 * Shows a menu entry as a card with its name, icon and a count of open nodes. The entry's module
 * code selects the counter, which supplies both the request and the event that repeats it.
 * Pressing the card is left to the caller.
 */
import { Image, Pressable, StyleSheet, View } from 'react-native';
import { color, font, radius, space } from '#/core/tokens';
import type { MenuEntry } from '#/shell/menu';
import { AppText } from '#/widgets/AppText';
import { loadIcon } from '#/widgets/icons/icons';
import { useRecord } from '#/widgets/lists/useRecord';
import { counters } from './counters';

/** The number of open nodes in a plan. If it can't be loaded, the last number stays. */
function PlanNodeCountView({ menuItem }: { menuItem: MenuEntry }) {
  // An entry without a module code, or with one that has no counter, gets neither an event nor a
  // request.
  const { event, count } = counters[menuItem.moduleCode ?? ''] ?? {};
  const { record, error } = useRecord({
    // A missing counter or a reply without a total counts as 0.
    load: async () => ({ number: (await count?.()) ?? 0 }),
    query: null,
    reloadOn: event ? [event] : [],
  });
  // A loaded 0 is shown as 0, since only a missing number falls through. Before the first number
  // arrives, the text is a blank, or a dash if loading failed.
  return <AppText style={styles.count}>{record?.number ?? (error ? '—' : ' ')}</AppText>;
}

/** A plan of the enterprise, with the number of its open nodes. */
export const PlanCard = ({ item, onPress }: { item: MenuEntry; onPress: () => void }) => (
  <Pressable role="button" style={({ pressed }) => [styles.card, pressed && styles.pressed]} onPress={onPress}>
    <AppText style={styles.name}>{item.name}</AppText>
    <View style={styles.row}>
      <PlanNodeCountView menuItem={item} />
      <Image
        source={loadIcon(item.icon ?? item.type, loadIcon('icon_main_antiepidemic_supplies'))}
        style={styles.icon}
      />
    </View>
  </Pressable>
);

const styles = StyleSheet.create({
  card: {
    flex: 1,
    minWidth: 130,
    padding: space.card,
    borderWidth: 1,
    borderColor: color.lineDay,
    borderRadius: radius.card,
    backgroundColor: color.white,
  },
  pressed: { opacity: 0.6 },
  name: { color: color.text, fontSize: font.value },
  row: { flexDirection: 'row', alignItems: 'center', justifyContent: 'space-between', marginTop: 8 },
  count: { color: color.text, fontSize: 30, fontWeight: 'bold' },
  icon: { width: 45, height: 45 },
});

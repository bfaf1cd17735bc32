/*
 * Shows the attributes of a chosen element as a list of groups that open and close. The panel
 * receives a function instead of data: without one it asks the user to choose an element, with one
 * `Groups` calls it after mounting and moves from the loading view to the list, to a hint for no
 * data, or to an error with a retry. Each `Group` keeps its own open state, so several can be open
 * at once.
 */
import { useEffect, useState } from 'react';
import { Image, Pressable, ScrollView, StyleSheet, View } from 'react-native';
import { t } from '#/core/i18n';
import { logError } from '#/core/log';
import { color, font, space } from '#/core/tokens';
import type { PropertyGroup } from '#/services/models';
import { AppText } from '#/widgets/AppText';
import { loadIcon } from '#/widgets/icons/icons';
import { FailedView } from '#/widgets/lists/FailedView';
import { NoDataView } from '#/widgets/NoDataView';
import { LoadingView } from '#/widgets/overlay/LoadingView';
import { PanelHeader } from '../PanelHeader';

/**
 * Starts closed, and its rows are mounted only while it is open, which keeps a long list of
 * attributes cheap to show. A group without `items` still gets its heading. A row without a
 * `valueColor`, or with an empty one, keeps the normal text colour.
 */
function Group({ group: { group, items = [] } }: { group: PropertyGroup }) {
  const [isOpen, setOpen] = useState(false);
  return (
    <View>
      <Pressable role="button" aria-expanded={isOpen} style={styles.group} onPress={() => setOpen(!isOpen)}>
        <AppText style={styles.title} numberOfLines={1}>
          {group}
        </AppText>
        <Image
          source={loadIcon(isOpen ? 'icon_model_attribute_expanded' : 'icon_model_attribute_closed')}
          style={styles.arrow}
        />
      </Pressable>
      {isOpen &&
        items.map(({ key, value, valueColor }, index) => (
          // biome-ignore lint/suspicious/noArrayIndexKey: models may repeat a name, and the list never changes
          <View key={index} style={styles.item}>
            <AppText style={styles.key}>{key}</AppText>
            <AppText selectable style={[styles.value, !!valueColor && { color: valueColor }]}>
              {value}
            </AppText>
          </View>
        ))}
    </View>
  );
}

/**
 * The effect in `Groups` depends on this function's identity, so pass the same function on each
 * render; a new one would load again.
 */
type Load = () => Promise<PropertyGroup[]>;

function Groups({ load }: { load: Load }) {
  // Undefined means that nothing has arrived yet, while an empty array is a finished answer
  // without attributes. The two lead to different views below.
  const [groups, setGroups] = useState<PropertyGroup[]>();
  const [error, setError] = useState<unknown>();
  const [attempt, setAttempt] = useState(0);
  // biome-ignore lint/correctness/useExhaustiveDependencies: another attempt loads again
  useEffect(() => {
    // Clearing the error at the start of a retry replaces the failure view with the loading view
    // at once, instead of when the answer arrives.
    setError(undefined);
    load().then(setGroups, (failure: unknown) => {
      logError('attributes of an element', failure);
      setError(failure);
    });
  }, [load, attempt]);
  // The error is checked before the groups, since after a failed first load `groups` is still
  // undefined and the loading view would stay forever. A retry only raises `attempt`, which makes
  // the effect run again.
  if (error) return <FailedView error={error} onRetry={() => setAttempt(attempt + 1)} />;
  if (!groups) return <LoadingView type="simple" />;
  if (!groups.length) return <NoDataView />;
  return (
    <ScrollView contentContainerStyle={styles.groups} showsVerticalScrollIndicator={false}>
      {groups.map((group, index) => (
        // biome-ignore lint/suspicious/noArrayIndexKey: two groups may have one name, and the list never changes
        <Group key={index} group={group} />
      ))}
    </ScrollView>
  );
}

/** The attributes of the chosen element, or a hint if there is none. */
export const ModelAttributeView = ({ load }: { load?: Load }) => (
  <View style={styles.panel}>
    <PanelHeader title={t('属性')} />
    {load ? <Groups load={load} /> : <NoDataView type={NoDataView.TYPE_NO_DATA_MODEL} text={t('请选择构件')} />}
  </View>
);

/**
 * A value takes at most 65% of the row and wraps beyond that, while its name fills the rest and
 * keeps a width of at least 70. Rows have a minimum height instead of a fixed one, so they grow
 * with wrapped text.
 */
const styles = StyleSheet.create({
  panel: { flex: 1 },
  groups: { paddingBottom: 70 },
  group: {
    minHeight: 48,
    flexDirection: 'row',
    alignItems: 'center',
    paddingHorizontal: space.settings,
    borderBottomWidth: 1,
    borderColor: color.lineDay,
  },
  title: { flex: 1, fontSize: font.body, fontWeight: 'bold', color: color.text },
  arrow: { width: 20, height: 20 },
  item: {
    minHeight: 40,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 12,
    paddingVertical: 8,
    paddingHorizontal: space.settings,
    borderBottomWidth: 1,
    borderColor: color.lineIndented,
    backgroundColor: color.page,
  },
  key: { minWidth: 70, flex: 1, fontSize: font.body, color: color.hint },
  value: { flexShrink: 1, maxWidth: '65%', fontSize: font.body, color: color.text, textAlign: 'right' },
});

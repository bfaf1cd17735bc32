/*
 * Draws one group of hazards as a block that folds: a header row, the line with the responsible
 * person and a row for each hazard. A press on a hazard hands a copy of its fields to
 * HazardInfoPage, so that page needs no request of its own. A group can arrive without hazards;
 * then the heading above the rows is left out, but the person's line stays.
 */
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { GroupRow, ItemRow } from '#/choosers/checkpoints';
import { t } from '#/core/i18n';
import { storage } from '#/core/session';
import { color, font, space } from '#/core/tokens';
import { AppText } from '#/widgets/AppText';
import type { HazardGroup } from './groups';

/** The hazards of one type of work, with the responsible person. */
export function HazardGroupView({ group, sources }: HazardGroup) {
  // Each group keeps its own state and starts open, so folding one leaves the others as they are.
  const [isOpen, setIsOpen] = useState(true);
  return (
    <View style={styles.group}>
      <GroupRow name={group.name} open={isOpen} onPress={() => setIsOpen(!isOpen)} />
      {isOpen && (
        <>
          <AppText style={styles.line}>{`${t('责任人/部门:')} ${group.responsibleUserName ?? ''}`}</AppText>
          {sources.length > 0 && <AppText style={styles.line}>{t('行为及危险源:')}</AppText>}
          {sources.map((source) => (
            <ItemRow
              key={source.id}
              name={source.name}
              level={1}
              selected={source.selected}
              opens
              onPress={() => storage.pushNext(null, 'HazardInfoPage', { ...source })}
            />
          ))}
        </>
      )}
    </View>
  );
}

const styles = StyleSheet.create({
  group: { marginBottom: 10 },
  line: { paddingHorizontal: space.settings, paddingVertical: 6, color: color.textSecond, fontSize: font.body },
});

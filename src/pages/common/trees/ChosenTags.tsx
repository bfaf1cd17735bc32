import { Image, Pressable, ScrollView, StyleSheet, View } from 'react-native';
import { t } from '#/core/i18n';
import { AppTheme } from '#/core/theme';
import { color, font, size } from '#/core/tokens';
import type { TreeNode } from '#/core/tree';
import { AppText } from '#/widgets/AppText';
import { loadIcon } from '#/widgets/icons';
import type { TreeEntry } from './treeActions';

type Node = TreeNode<TreeEntry>;

/** What is chosen in a tree, also where its rows are out of sight. A press takes it back. */
export function ChosenTags({ nodes, onRemove }: { nodes: Node[]; onRemove: (node: Node) => void }) {
  if (!nodes.length) return null;
  return (
    <ScrollView style={styles.strip}>
      <View style={styles.tags}>
        {nodes.map((node) => (
          <Pressable
            key={String(node.id ?? node.name)}
            role="button"
            aria-label={`${t('删除')} ${node.name}`}
            style={[styles.tag, { backgroundColor: AppTheme.fourthColor }]}
            onPress={() => onRemove(node)}
          >
            <AppText numberOfLines={1} style={[styles.text, { color: AppTheme.labelTextActionColor }]}>
              {node.name}
            </AppText>
            <Image source={loadIcon('icon_doc_close')} style={styles.cross} tintColor={AppTheme.labelTextActionColor} />
          </Pressable>
        ))}
      </View>
    </ScrollView>
  );
}

const styles = StyleSheet.create({
  strip: { flexGrow: 0, maxHeight: 120, borderTopWidth: 1, borderColor: color.lineIndented },
  tags: { flexDirection: 'row', flexWrap: 'wrap', gap: 8, paddingHorizontal: 16, paddingVertical: 8 },
  tag: {
    maxWidth: '100%',
    minHeight: size.target,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 6,
    paddingHorizontal: 12,
    borderRadius: size.target / 2,
  },
  text: { flexShrink: 1, fontSize: font.body },
  cross: { width: 12, height: 12 },
});

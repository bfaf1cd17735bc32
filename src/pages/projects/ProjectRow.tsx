import { Image, Pressable, StyleSheet, View } from 'react-native';
import type { Id } from '#/core/ids';
import type { Project } from '#/core/records';
import { storage } from '#/core/session';
import { AppTheme } from '#/core/theme';
import { color, font, radius } from '#/core/tokens';
import { AppText } from '#/widgets/AppText';
import { loadIcon } from '#/widgets/icons';
import { ProjectTaskBadge } from './ProjectTaskBadge';

interface Props {
  project: Project;
  tenantId: Id;
  onPress: () => void;
}

export function ProjectRow({ project, tenantId, onPress }: Props) {
  const isCurrent = storage.isCurrentProject(project.id);
  return (
    <Pressable
      role="button"
      aria-current={isCurrent}
      style={({ pressed }) => [
        styles.card,
        isCurrent ? { borderColor: AppTheme.imageTintColor } : styles.shadow,
        pressed && styles.pressed,
      ]}
      onPress={onPress}
    >
      <View>
        <View style={styles.disc}>
          <View style={[styles.tint, { backgroundColor: AppTheme.primaryColor }]} />
          <Image source={loadIcon('icon_choose_project_item')} style={styles.icon} tintColor={AppTheme.primaryColor} />
        </View>
        <ProjectTaskBadge projectId={project.id} tenantId={tenantId} />
      </View>
      <AppText numberOfLines={2} style={[styles.name, isCurrent && styles.bold]}>
        {project.name}
      </AppText>
      {isCurrent && (
        <Image
          source={loadIcon('icon_choose_list_selected')}
          style={styles.tick}
          tintColor={AppTheme.primaryColor}
          resizeMode="contain"
        />
      )}
    </Pressable>
  );
}

const styles = StyleSheet.create({
  card: {
    flex: 1,
    margin: 6,
    minHeight: 76,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 14,
    padding: 14,
    borderWidth: 1,
    borderColor: color.row,
    borderRadius: radius.card,
    backgroundColor: color.row,
  },
  shadow: { boxShadow: '0 1px 4px rgba(0, 0, 0, 0.08)' },
  pressed: { opacity: 0.6 },
  disc: { width: 44, height: 44, borderRadius: 22, overflow: 'hidden', alignItems: 'center', justifyContent: 'center' },
  tint: { position: 'absolute', left: 0, top: 0, right: 0, bottom: 0, opacity: 0.1 },
  icon: { width: 24, height: 24 },
  name: { flex: 1, fontSize: font.title },
  bold: { fontWeight: 'bold' },
  tick: { position: 'absolute', right: 8, bottom: 8, width: 18, height: 14 },
});

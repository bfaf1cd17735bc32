import { Image, Pressable, StyleSheet, View } from 'react-native';
import { t } from '#/core/i18n';
import type { Id } from '#/core/ids';
import type { Project } from '#/core/records';
import { storage } from '#/core/session';
import { AppTheme } from '#/core/theme';
import { color, font, radius, size } from '#/core/tokens';
import { AppText } from '#/widgets/AppText';
import { asCurrent } from '#/widgets/asCurrent';
import { loadIcon } from '#/widgets/icons/icons';
import { ProjectTaskBadge } from './ProjectTaskBadge';

interface Props {
  project: Project;
  tenantId: Id;
  onPress: () => void;
  /** Opens the setup of the project, for users who may change it. */
  onEdit?: () => void;
}

export function ProjectRow({ project, tenantId, onPress, onEdit }: Props) {
  const isCurrent = storage.isCurrentProject(project.id);
  const card = (
    <Pressable
      role="button"
      {...asCurrent(isCurrent)}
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
      {onEdit && <View style={styles.room} />}
    </Pressable>
  );
  if (!onEdit) return card;
  return (
    <View style={styles.row}>
      {card}
      <Pressable role="button" aria-label={`${t('编辑')} ${project.name}`} style={styles.edit} onPress={onEdit}>
        <Image source={loadIcon('icon_inspection_form_edit')} style={styles.pencil} tintColor={AppTheme.primaryColor} />
      </Pressable>
    </View>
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
  row: { flex: 1 },
  room: { width: size.target },
  edit: {
    position: 'absolute',
    top: 6,
    right: 12,
    bottom: 6,
    width: size.target,
    alignItems: 'center',
    justifyContent: 'center',
  },
  pencil: { width: 20, height: 20 },
  tick: { width: 18, height: 14 },
});

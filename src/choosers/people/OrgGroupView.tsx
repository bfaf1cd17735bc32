/*
 * Draws the title row of a group as a button that folds and unfolds it. The caller owns `open` and
 * has to change it in response to `onPress`; the row only shows it through its icons and to screen
 * readers. In the 'classic' look the arrow stands before a folder that stays the same, in 'V5' it
 * stands at the right edge and the icon depends on the unit.
 */
import { Image, Pressable, StyleSheet } from 'react-native';
import { t } from '#/core/i18n';
import { color, font, size, space } from '#/core/tokens';
import { AppText } from '#/widgets/AppText';
import { loadIcon } from '#/widgets/icons/icons';

/**
 * `ChoosePersonPage` also picks the texts of its rows by this type, and its table needs an entry
 * for each value.
 */
export type Look = 'classic' | 'V5';

interface Props {
  name: string;
  /** The role of a firm in the project, which selects the icon. Without it, the icon is a folder. */
  unit?: string;
  /**
   * `unit` has an effect only in the 'V5' look, which is also the default.
   */
  look?: Look;
  open: boolean;
  indent?: number;
  onPress: () => void;
}

/**
 * The unit "ABC" asks for `icon5_org_ABC.png`, whether open or not. Without a unit, `open` selects
 * the OPEN or the CLOSE icon. If there is no icon for the unit, the XZDW one is used, so that an
 * unexpected role does not leave a gap.
 */
const iconOf = (unit: string | undefined, open: boolean) =>
  loadIcon(t(`icon5_org_${unit ?? (open ? 'OPEN' : 'CLOSE')}.png`)) ?? loadIcon(t('icon5_org_XZDW.png'));

/** The title of a firm or organisation. A tap opens or closes it. */
export const OrgGroupView = ({ name, unit, look = 'V5', open, indent = 0, onPress }: Props) => (
  <Pressable
    role="button"
    aria-expanded={open}
    style={({ pressed }) => [styles.row, { paddingLeft: space.settings + indent }, pressed && styles.pressed]}
    onPress={onPress}
  >
    {look === 'classic' ? (
      <>
        <Image
          source={loadIcon(open ? 'icon_arrow_down_solid' : 'icon_arrow_right_solid')}
          style={styles.arrow}
          tintColor={color.textSecond}
          resizeMode="contain"
        />
        <Image source={loadIcon('icon_modeltree_folder_open')} style={styles.icon} tintColor={color.hint} />
      </>
    ) : (
      <Image source={iconOf(unit, open)} style={styles.icon} resizeMode="contain" />
    )}
    <AppText numberOfLines={2} style={styles.name}>
      {name}
    </AppText>
    {look === 'V5' && (
      <Image
        source={loadIcon(open ? 'icon_draw_arrow_up' : 'icon_drawer_arrow_down')}
        style={styles.arrow}
        tintColor={color.textSecond}
        resizeMode="contain"
      />
    )}
  </Pressable>
);

const styles = StyleSheet.create({
  row: {
    minHeight: size.choiceRow,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 10,
    paddingRight: space.settings,
    paddingVertical: 8,
    borderBottomWidth: 1,
    borderColor: color.line,
    backgroundColor: color.white,
    outlineOffset: -2,
  },
  pressed: { backgroundColor: color.line },
  icon: { width: 20, height: 20 },
  name: { flex: 1, fontSize: font.value, fontWeight: '500' },
  arrow: { width: 14, height: 14 },
});

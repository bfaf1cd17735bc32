import { color, font, space } from '#/core/tokens';
import { AppText } from '#/widgets/AppText';

/** The title above the cards of measured items. */
export const ItemsTitle = ({ text }: { text: string }) => <AppText style={style}>{text}</AppText>;

const style = { marginHorizontal: space.card, marginBottom: 8, color: color.textSecond, fontSize: font.body } as const;

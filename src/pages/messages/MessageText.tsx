import { StyleSheet } from 'react-native';
import { color, font, lineHeight } from '#/core/tokens';
import { AppText } from '#/widgets/AppText';

interface Piece {
  text?: string;
  highlight?: boolean;
  color?: string;
}

/** Colour of highlighted pieces without a colour of their own. */
const HIGHLIGHT = '#FF0000';

const piecesOf = (content: unknown): Piece[] =>
  Array.isArray(content) ? content.map((piece) => Object(piece)) : [{ text: String(content ?? '') }];

/** The text of a message. Some messages highlight important words. */
export const MessageText = ({ content, numberOfLines }: { content: unknown; numberOfLines?: number }) => (
  <AppText numberOfLines={numberOfLines} style={styles.text}>
    {piecesOf(content).map(({ text, highlight, color: tint = HIGHLIGHT }, index) => (
      // biome-ignore lint/suspicious/noArrayIndexKey: the pieces have no ids
      <AppText key={index} style={highlight && { color: tint }}>
        {text}
      </AppText>
    ))}
  </AppText>
);

const styles = StyleSheet.create({
  text: { color: color.text, fontSize: font.value, lineHeight: lineHeight(font.value) },
});

import { StyleSheet } from 'react-native';
import { color, font, lineHeight } from '#/core/tokens';
import { AppText } from '#/widgets/AppText';

interface Piece {
  text?: string;
  highlight?: boolean;
  color?: string;
}

/** Where no piece says otherwise. */
const HIGHLIGHT = '#FF0000';

const piecesOf = (content: unknown): Piece[] =>
  Array.isArray(content) ? content.map((piece) => Object(piece)) : [{ text: String(content ?? '') }];

/** The text of a message; some name in it what matters. */
export const MessageText = ({ content, numberOfLines }: { content: unknown; numberOfLines?: number }) => (
  <AppText numberOfLines={numberOfLines} style={styles.text}>
    {piecesOf(content).map(({ text, highlight, color: tint = HIGHLIGHT }, index) => (
      // biome-ignore lint/suspicious/noArrayIndexKey: pieces of a sentence have no other name
      <AppText key={index} style={highlight && { color: tint }}>
        {text}
      </AppText>
    ))}
  </AppText>
);

const styles = StyleSheet.create({
  text: { color: color.text, fontSize: font.value, lineHeight: lineHeight(font.value) },
});

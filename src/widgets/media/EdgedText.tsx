import { StyleSheet, type TextStyle } from 'react-native';
import { color, font } from '#/core/tokens';
import { AppText } from '../AppText';

/** The snapshot libraries render shadows differently, so the outline consists of white copies of the text. */
const edge = [-1.5, 1.5].flatMap((translateX) =>
  [-1.5, 1.5].map((translateY) => [{ translateX }, { translateY }] as const),
);

/** Red text with a white outline, so that it is readable even on red bricks. */
export function EdgedText({ text, place }: { text: string; place: TextStyle }) {
  return (
    <>
      {edge.map((transform) => (
        <AppText key={JSON.stringify(transform)} aria-hidden style={[styles.text, place, styles.edge, { transform }]}>
          {text}
        </AppText>
      ))}
      <AppText style={[styles.text, place]}>{text}</AppText>
    </>
  );
}

const styles = StyleSheet.create({
  text: { position: 'absolute', color: color.dialogDelete, fontSize: font.dialogButton, fontWeight: 'bold' },
  edge: { color: color.white },
});

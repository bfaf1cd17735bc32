import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import { AppTheme } from '#/core/theme';
import { color, size, space, stateTag } from '#/core/tokens';
import { type RecordAction, runAction } from '#/widgets/buttons/recordActions';
import { StatusActionButton } from '#/widgets/buttons/StatusActionButton';

const tints = { second: stateTag.done.text, return: color.errorText, danger: color.textSecond };

/** A button on a card. Cards have the same buttons, so screen readers also read out the record's name. */
export function CardAction({ action, record }: { action: RecordAction; record?: string }) {
  const { text, tone } = action;
  const isMain = tone === 'main';
  const tint = isMain ? AppTheme.imageTintColor : tone ? tints[tone] : color.text;
  return (
    <StatusActionButton
      text={text}
      label={record ? `${text} ${record}` : undefined}
      noShadow
      color={isMain ? color.white : tint}
      style={[
        styles.button,
        { borderColor: tint, backgroundColor: isMain ? tint : color.white, minWidth: isMain ? 80 : 58 },
        // Actions that discard something are drawn without a border.
        tone === 'danger' && { borderColor: color.white, minWidth: 0, paddingHorizontal: 0 },
      ]}
      onClick={() => runAction(action)}
    />
  );
}

interface FootProps {
  /** Shown at the left. */
  flag?: ReactNode;
  /** The actions, the most important one last. */
  children?: ReactNode;
}

/** The bottom of a card. Its actions are at the right, in reach of the thumb; destructive ones are at the left. */
export const CardFoot = ({ flag, children }: FootProps) => (
  <View style={styles.foot}>
    {flag}
    <View style={styles.actions}>{children}</View>
  </View>
);

const styles = StyleSheet.create({
  foot: {
    minHeight: 50,
    flexDirection: 'row',
    // Long texts take a second line.
    flexWrap: 'wrap',
    alignContent: 'center',
    alignItems: 'center',
    columnGap: 12,
    paddingHorizontal: space.card,
    borderTopWidth: 1,
    borderColor: color.line,
  },
  actions: {
    flexGrow: 1,
    flexShrink: 1,
    flexDirection: 'row',
    flexWrap: 'wrap',
    alignItems: 'center',
    justifyContent: 'flex-end',
    gap: 12,
    paddingVertical: 8,
  },
  button: { height: size.buttonInCard },
});

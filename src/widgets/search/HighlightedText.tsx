import { Fragment } from 'react';
import type { TextProps } from 'react-native';
import { AppTheme } from '#/core/theme';
import { AppText } from '../AppText';

interface Props extends Omit<TextProps, 'children'> {
  text: string;
  keywords?: string | null;
  /** Highlights all matches instead of only the first. */
  all?: boolean;
}

/** A text with highlighted search words. */
export function HighlightedText({ text, keywords, all, ...rest }: Props) {
  const [start = '', ...others] = keywords ? text.split(keywords) : [text];
  const ends = all ? others : others.length ? [others.join(keywords ?? '')] : [];
  return (
    <AppText {...rest}>
      {start}
      {ends.map((end, index) => (
        // biome-ignore lint/suspicious/noArrayIndexKey: the parts of a text have no state
        <Fragment key={index}>
          <AppText style={[rest.style, { color: AppTheme.labelTextActionColor }]}>{keywords}</AppText>
          {end}
        </Fragment>
      ))}
    </AppText>
  );
}

import type { TextProps } from 'react-native';
import { AppTheme } from '#/core/theme';
import { AppText } from '../AppText';

interface Props extends Omit<TextProps, 'children'> {
  text: string;
  keywords?: string | null;
}

/** A text in which the first place that was searched for stands out. */
export function HighlightedText({ text, keywords, ...rest }: Props) {
  const start = keywords ? text.indexOf(keywords) : -1;
  if (!keywords || start < 0) return <AppText {...rest}>{text}</AppText>;
  return (
    <AppText {...rest}>
      {text.slice(0, start)}
      <AppText style={[rest.style, { color: AppTheme.labelTextActionColor }]}>{keywords}</AppText>
      {text.slice(start + keywords.length)}
    </AppText>
  );
}

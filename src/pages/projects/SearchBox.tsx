import { useState } from 'react';
import { Image, StyleSheet, TextInput, View } from 'react-native';
import { t } from '#/core/i18n';
import { color, font, maxFontScale, size } from '#/core/tokens';
import { loadIcon } from '#/widgets/icons/icons';
import { TouchTarget } from '#/widgets/TouchTarget';

/** Searches when the user submits the text, not while typing. */
export function SearchBox({ keywords, onSearch }: { keywords: string; onSearch: (text: string) => void }) {
  const [text, setText] = useState(keywords);
  return (
    <View style={styles.box}>
      <TextInput
        aria-label={t('搜索')}
        placeholder={t('搜索')}
        placeholderTextColor={color.hint}
        maxFontSizeMultiplier={maxFontScale}
        returnKeyType="search"
        autoCorrect={false}
        style={styles.input}
        value={text}
        onChangeText={setText}
        onSubmitEditing={() => onSearch(text.trim())}
      />
      <TouchTarget
        role="button"
        aria-label={t('搜索')}
        reach={0}
        style={styles.go}
        onPress={() => onSearch(text.trim())}
      >
        <Image source={loadIcon('icon_main_search')} style={styles.icon} tintColor={color.hint} />
      </TouchTarget>
    </View>
  );
}

const styles = StyleSheet.create({
  box: {
    margin: 6,
    maxWidth: 480,
    flexDirection: 'row',
    alignItems: 'center',
    height: size.target,
    paddingLeft: 16,
    borderRadius: size.target / 2,
    borderWidth: 1,
    borderColor: color.lineDay,
    backgroundColor: color.white,
  },
  input: { flex: 1, minHeight: size.button, color: color.text, fontSize: font.value },
  go: { width: size.target, height: size.target, alignItems: 'center', justifyContent: 'center' },
  icon: { width: 20, height: 20 },
});

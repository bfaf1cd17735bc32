import { useEffect, useRef, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { t } from '#/core/i18n';
import { type Navigator, storage } from '#/core/session';
import { color } from '#/core/tokens';
import { FootBar } from '#/widgets/buttons/FootBar';
import { BarItems } from '#/widgets/header/BarItems';
import { PageHeader } from '#/widgets/header/PageHeader';
import { loadIcon } from '#/widgets/icons/icons';
import TreeDataSelectView from './TreeDataSelectView';
import type { TreeConfig, TreeEntry } from './treeActions';

interface Config extends Partial<TreeConfig> {
  /** An empty text shows an arrow instead. */
  leftTitle?: string;
  rightTitle?: string;
}

interface Props {
  navigation: Navigator;
  route: {
    params?: {
      config?: Config;
      title?: string;
      /** Also called if the user leaves without confirming, then with the initial choice. */
      callback?: (items: readonly TreeEntry[], confirmed: boolean) => void;
      asNodes?: boolean;
      /** The first tap on an entry is the answer. */
      endsWithTap?: boolean;
    };
  };
}

const nothing: Config = { dataList: [] };

/** Lets the user choose from a tree, which the opening page passes or the server returns. */
export default function TreeDataSelectPage({ navigation, route }: Props) {
  const { config = nothing, title, callback, asNodes, endsWithTap } = route.params ?? {};
  const { selectedItems = [], leftTitle = t('取消'), rightTitle = t('确定') } = config;
  const given = selectedItems.filter((item): item is TreeEntry => Boolean(item));
  const chosen = useRef<readonly TreeEntry[]>(given);
  const [count, setCount] = useState(given.length);

  const answer = useRef(callback);
  const report = (items: readonly TreeEntry[], confirmed: boolean) => {
    answer.current?.(items, confirmed);
    answer.current = undefined;
  };
  // Leaving with the device's back key or gesture does not confirm the choice either.
  const leave = useRef(() => report(given, false));
  useEffect(() => () => leave.current(), []);

  const close = (items: readonly TreeEntry[], confirmed: boolean) => {
    report(items, confirmed);
    storage.pop(navigation);
  };
  return (
    <View style={styles.page}>
      <PageHeader
        title={title || t('请选择')}
        left={
          <BarItems.LeftBarItem
            text={leftTitle}
            imageSource={loadIcon('icon_back_white')}
            label={leftTitle || t('返回')}
            onPress={() => close(given, false)}
          />
        }
      />
      <TreeDataSelectView
        config={config}
        asNodes={asNodes}
        navigation={navigation}
        onItemSelected={(items) => {
          chosen.current = items;
          setCount(items.length);
        }}
        onPick={endsWithTap ? () => close(chosen.current, true) : undefined}
      />
      {!endsWithTap && (
        <FootBar
          note={config.multiple ? t('已选{{count}}项', { count }) : undefined}
          actions={[{ text: rightTitle, tone: 'main', onPress: () => close(chosen.current, true) }]}
        />
      )}
    </View>
  );
}

const styles = StyleSheet.create({ page: { flex: 1, backgroundColor: color.white } });

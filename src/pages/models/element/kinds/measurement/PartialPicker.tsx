/*
 * Shows a side panel in which the user picks one type of works. The list is loaded when the panel
 * appears, and a choice is handed to the caller before the panel closes. A failed or empty load
 * shows a message that can be pressed to try again.
 */
import { useEffect, useState } from 'react';
import { Image, Pressable, ScrollView, StyleSheet, View } from 'react-native';
import { t } from '#/core/i18n';
import { type Id, sameId } from '#/core/ids';
import { logError } from '#/core/log';
import { AppTheme } from '#/core/theme';
import { color, font, size, space } from '#/core/tokens';
import { ModelPannel, PanelHeader } from '#/preview/modelPanel';
import { getPartials } from '#/services/measurement';
import { requireList } from '#/transport/request';
import { AppText } from '#/widgets/AppText';
import { loadIcon } from '#/widgets/icons/icons';
import { NoDataView } from '#/widgets/NoDataView';
import { LoadingView } from '#/widgets/overlay/LoadingView';

/** A type of works that can be measured. */
export interface Works {
  id: Id;
  name: string;
}

interface Props {
  selected?: Works;
  onSelect: (works: Works) => void;
}

function PartialPickerView({ selected, onSelect }: Props) {
  // Undefined means that no list has arrived yet, which shows the loading view; an empty array
  // means that the server has none.
  const [works, setWorks] = useState<Works[]>();
  const [problem, setProblem] = useState<string>();
  // Used for the first load and for each retry. Clearing the problem first takes the message away
  // while the new request runs.
  const load = () => {
    setProblem(undefined);
    getPartials()
      .then((reply) => {
        // An error thrown here also reaches the catch below, so a rejected reply and a failed
        // request end in the same message.
        const found = requireList(reply);
        setWorks(found);
        if (!found.length) setProblem(t('未获取到分部分项工程信息'));
      })
      .catch((error: unknown) => {
        logError('kinds of works', error);
        setProblem(t('获取分部分项工程信息失败'));
      });
  };
  // The list is loaded once per opening. `load` must go on returning nothing, because React would
  // take a returned value for a cleanup function.
  useEffect(load, []);

  const choose = (one: Works) => {
    onSelect(one);
    ModelPannel.hideModelPannel();
  };
  const row = (one: Works) => {
    // Without a selection the second id is undefined. The comparison goes through `sameId`, as
    // elsewhere, instead of a plain `===`.
    const isSelected = sameId(one.id, selected?.id);
    const tint = AppTheme.primaryColor;
    return (
      <Pressable
        key={one.id}
        role="button"
        aria-pressed={isSelected}
        style={({ pressed }) => [styles.row, pressed && styles.pressed]}
        onPress={() => choose(one)}
      >
        <Image
          source={loadIcon('icon_tab_check_point')}
          style={styles.icon}
          tintColor={isSelected ? tint : undefined}
        />
        <AppText style={[styles.name, isSelected && { color: tint }]}>{one.name}</AppText>
        {isSelected && <Image source={loadIcon('icon_choose_list_selected')} style={styles.mark} tintColor={tint} />}
      </Pressable>
    );
  };
  // The problem has to be checked before the list: after an empty reply `works` is `[]`, which is
  // truthy and would show a blank scroll view in place of the message.
  const content = () => {
    if (problem) return <NoDataView text={problem} onPress={load} />;
    return works ? <ScrollView>{works.map(row)}</ScrollView> : <LoadingView type="simple" />;
  };
  return (
    <View style={styles.panel}>
      <PanelHeader title={t('选择分部分项工程')} />
      {content()}
    </View>
  );
}

/** Lets the user choose, beside a model, which works it shows. */
export const PartialPicker = {
  // The selection is passed as it stands at this moment. That is enough, since choosing a row
  // closes the panel, and the next opening passes the new one.
  show: (selected: Works | undefined, onSelect: (works: Works) => void): void =>
    ModelPannel.showModelPannelByView(
      <PartialPickerView selected={selected} onSelect={onSelect} />,
      t('选择分部分项工程'),
    ),
};

const styles = StyleSheet.create({
  panel: { flex: 1 },
  row: {
    minHeight: 56,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 12,
    paddingHorizontal: space.settings,
    borderBottomWidth: 1,
    borderColor: color.lineIndented,
  },
  pressed: { backgroundColor: color.page },
  icon: { width: size.icon, height: size.icon },
  name: { flex: 1, fontSize: font.value, color: color.text },
  mark: { width: size.iconSmall, height: size.iconSmall },
});

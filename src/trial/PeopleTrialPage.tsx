/*
 * Opens each variant of the people pickers from a list of buttons and shows who was chosen. One
 * state list serves them all: a picker receives it as its initial selection and returns the new
 * one through the setter, so a choice made in one picker is preselected in the next. The two
 * opener functions hold the shared parameters, and each button adds only what differs.
 */
import { useState } from 'react';
import { ScrollView, StyleSheet, View } from 'react-native';
import type { ChoosePersonParams, Firm, Person, UserListItem } from '#/choosers/people/chooserParams';
import { SelectUsersView } from '#/choosers/people/SelectUsersView';
import type { PageName } from '#/core/pages';
import { storage } from '#/core/session';
import { color, space } from '#/core/tokens';
import { AppText } from '#/widgets/AppText';
import { PageHeader } from '#/widgets/header/PageHeader';

/**
 * Spreading a string gives one entry per character: 20 surnames here and 25 characters for given
 * names below.
 */
const surnames = [...'赵钱孙李周吴郑王冯陈曾卫蒋沈韩杨朱秦尤许'];
const givenNames = [...'伟芳娜秀敏静丽强磊军洋勇艳杰涛明超兰霞平刚桂建国志'];
/**
 * Wraps around at the end of the list. In the crowd, index 26 takes surnames[6], then
 * givenNames[182 % 25 = 7] and givenNames[1], which makes 郑强芳.
 */
const pick = (from: string[], index: number) => from[index % from.length] ?? '';

/** More people than any project has. */
const crowd = Array.from(
  { length: 5000 },
  (_, index): Person => ({
    id: index + 1,
    userId: 900_000 + index,
    name: pick(surnames, index) + pick(givenNames, index * 7) + pick(givenNames, Math.floor(index / 25)),
    phone: String(13_900_000_000 + index),
    title: '施工员',
    active: true,
  }),
);
/**
 * One firm holds all 5000 people, so opening it puts the whole crowd into a single group.
 */
const bigFirm: Firm = {
  id: 1,
  deptId: 1,
  coperationName: '大型劳务公司',
  coperationAuthEnum: 'SGDW',
  coperationRoles: crowd,
};

/** Opens the pickers in the same way as forms do. Only available in a client for tests. */
export default function PeopleTrialPage() {
  const [chosen, setChosen] = useState<Person[]>([]);
  // The item is spread last, so a button can override a default. The function is created anew in
  // each render and therefore passes on the latest selection.
  const openFirms = (item: Partial<UserListItem>, page: PageName = 'UserListPage') =>
    storage.pushNext(null, page, {
      item: { selectedUsers: chosen, onUserSelected: setChosen, showSelectedUser: true, ...item },
    });
  // These pages take the selection as "users" and "callback" at the top level, not inside an item
  // as the firm pages do.
  const openOrganisations = (page: PageName, params: ChoosePersonParams = {}) =>
    storage.pushNext(null, page, {
      pageTitle: '选择人员',
      users: chosen,
      callback: setChosen,
      showCorps: true,
      ...params,
    });
  // Each key is both the button's text and its React key, so the texts have to stay distinct.
  const ways: Record<string, () => void> = {
    协作单位: () => openFirms({ section: true }),
    一人: () => openFirms({ single: true, config: { quickSelect: true } }),
    检查成员: () => openFirms({ userTypes: ['DEPT'], section: true }),
    // Replaces the loader of the firms with one that resolves to the generated firm.
    五千人: () => openFirms({ config: { getCoperationCorpsListData: async () => ({ data: [bigFirm] }) } }),
    单位和组织: () => openFirms({ userTypes: ['SGDW'], single: true }, 'OrgUserListPage'),
    组织: () => openOrganisations('ChoosePersonPage'),
    组织展开: () => openOrganisations('ChoosePersonPageUnfold'),
    组织新版: () => openOrganisations('ChoosePersonPageV5'),
    组织展开新版: () => openOrganisations('ChoosePersonPageUnfoldV5'),
    // Overrides showCorps from the shared parameters and hides the current member from the choice.
    不分组一人: () =>
      openOrganisations('ChoosePersonPageUnfold', {
        hideGroup: true,
        showCorps: false,
        multipleChoose: false,
        hideUsers: [{ id: storage.getMemberId() }],
      }),
  };
  // onDelete compares by object identity, so it removes a person only when it gets the very object
  // that is in the selection.
  return (
    <View style={styles.page}>
      <PageHeader title="选人" onBack={() => storage.goBack(null)} />
      <ScrollView contentContainerStyle={styles.list}>
        <AppText role="status">{`已选 ${chosen.length} 人`}</AppText>
        <SelectUsersView
          selectedUsers={chosen}
          onDelete={(person) => setChosen(chosen.filter((one) => one !== person))}
        />
        {Object.entries(ways).map(([text, open]) => (
          <AppText key={text} role="button" style={styles.way} onPress={open}>
            {text}
          </AppText>
        ))}
      </ScrollView>
    </View>
  );
}

const styles = StyleSheet.create({
  page: { flex: 1, backgroundColor: color.white },
  list: { padding: space.settings, gap: 12 },
  way: { padding: space.card, backgroundColor: color.line },
});

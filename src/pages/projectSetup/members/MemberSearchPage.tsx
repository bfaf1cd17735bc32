/*
 * Looks up accounts by login name and hands the chosen one to the `onChoose` callback from the
 * route. The typed text and the submitted text are separate states, and only the submitted one
 * starts a request. If the account does not exist, the user can go on to create it, and the
 * callback goes along, so that a new account reaches the same form.
 */
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { t } from '#/core/i18n';
import { type Navigator, storage } from '#/core/session';
import { color, inColumn, space } from '#/core/tokens';
import { AboveBar, CreateBar } from '#/records';
import { type Member, queryUserByLoginName } from '#/services/organisation';
import { RecordList } from '#/widgets/lists/RecordList';
import { useRecords } from '#/widgets/lists/useRecords';
import { NoDataView } from '#/widgets/NoDataView';
import { Page } from '#/widgets/Page';
import { SearchField } from '#/widgets/search/SearchField';
import { EntryRow } from '../EntryRow';
import type { SetupParams } from '../params';

interface Props {
  navigation: Navigator;
  route: { key: string; params: SetupParams & { onChoose?: (account: Member) => void } };
}

/** Finds an account of the tenant by its name, or creates a new one. */
export default function MemberSearchPage({ navigation, route }: Props) {
  // `own` keeps the remaining params, the project and the tenant, for the next page. The callback
  // is taken out because it is also needed here.
  const { onChoose, ...own } = route.params;
  const [text, setText] = useState('');
  // The trimmed text that was last submitted. ' li ' in the field searches for 'li'. While it is
  // empty, no list is shown, so the message about an unknown account cannot appear before a
  // search.
  const [wanted, setWanted] = useState('');
  const list = useRecords<Member, string>({
    // An empty name gives an empty list without a request.
    load: async (_page, loginName) => (loginName ? await queryUserByLoginName(loginName, own.tenantId) : []),
    query: wanted,
  });
  // Clearing the field also removes the results. Other changes leave them as they are until the
  // user submits again.
  const type = (typed: string) => {
    setText(typed);
    if (!typed) setWanted('');
  };
  // Hands over the account first, then returns to the page that asked for it.
  const choose = (account: Member) => {
    onChoose?.(account);
    storage.goBack(navigation, route.key);
  };
  return (
    <Page navigation={navigation} title={t('编辑账号')}>
      <AboveBar
        bar={
          <CreateBar
            label={t('创建新账号')}
            onPress={() =>
              storage.pushNext(navigation, 'MemberUserAddPage', { ...own, loginName: text.trim(), onChoose })
            }
          />
        }
      >
        <View style={styles.search}>
          <SearchField
            autoFocus
            value={text}
            placeholder={t('请输入账号')}
            onChangeText={type}
            onSubmit={(typed) => setWanted(typed.trim())}
          />
        </View>
        {!!wanted && (
          <RecordList
            list={list}
            empty={<NoDataView text={t('系统没有此账号')} />}
            contentStyle={inColumn.form}
            renderRow={({ item }) => (
              <EntryRow
                icon="icon5_user_avatar"
                title={item.name ?? ''}
                note={`${t('账号：')}${item.loginName}`}
                aside={item.phone}
                onPress={() => choose(item)}
              />
            )}
          />
        )}
      </AboveBar>
    </Page>
  );
}

const styles = StyleSheet.create({
  search: { ...inColumn.form, padding: space.target, backgroundColor: color.white },
});

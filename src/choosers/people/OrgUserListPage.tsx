/*
 * Translates the caller's `item` into the parameters of the unfolded 'V5' picker and shows that
 * picker. The user's own firm is loaded first because the caller's filter receives it, and until
 * then a pending view with a retry takes its place.
 */
import { useMemo } from 'react';
import { t } from '#/core/i18n';
import { type Navigator, storage } from '#/core/session';
import { PendingView } from '#/transport/network/PendingView';
import { useRecords } from '#/widgets/lists/useRecords';
import { Page } from '#/widgets/Page';
import { ChoosePersonPageUnfoldV5 } from './ChoosePersonPage';
import type { ChoosePersonParams, UserListItem } from './chooserParams';
import { loadOwnFirm } from './firms';

interface Props {
  navigation: Navigator;
  route: { key: string; params: { item: UserListItem } };
}

/** The people of the firms and of the whole tenant, for callers that use the parameters of `UserListPage`. */
export default function OrgUserListPage({ navigation, route }: Props) {
  const { key, params } = route;
  const { item } = params;
  // Filters may compare people with the user's own firm.
  const own = useRecords({ load: async () => [await loadOwnFirm(storage.loadProject(), item)], query: null });
  // The hook deals in lists, so the firm is wrapped as the only record and taken out again here.
  const [ownFirm] = own.records;
  // Kept between renders, because a new object would make the picker rebuild its sources.
  const picker = useMemo((): ChoosePersonParams => {
    const { title = t('人员'), selectedUsers, onUserSelected, userTypes, single, filter } = item;
    return {
      pageTitle: title,
      users: selectedUsers,
      callback: onUserSelected,
      showCorps: true,
      coperationTypes: userTypes,
      multipleChoose: !single,
      // Inactive people are left out before the caller's filter is asked. Without a filter, or if
      // it returns nothing, the person stays.
      filter: (person) => person.active !== false && filter?.(person, false, ownFirm) !== false,
    };
  }, [item, ownFirm]);
  if (!own.page) {
    return (
      <Page navigation={navigation} title={picker.pageTitle ?? ''}>
        <PendingView error={own.error} onRetry={own.retry} />
      </Page>
    );
  }
  return <ChoosePersonPageUnfoldV5 navigation={navigation} route={{ key, params: picker }} />;
}

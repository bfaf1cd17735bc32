/*
 * Shows the project's firms with their head counts, and people in their place while a search is
 * running. The same list therefore holds two kinds of entries, which `isFirm` tells apart for the
 * group titles and the rows. A firm leads to its members, a person found by the search straight to
 * the details.
 */
import { t } from '#/core/i18n';
import { storage } from '#/core/session';
import { getProjectFirms, type ProjectFirm } from '#/services/projectSetup';
import { EntryRow } from '../EntryRow';
import { groupOf, iconOf, inGroups, isPlaceholder } from '../firms/kinds';
import type { SetupListProps } from '../params';
import { SetupListPage } from '../SetupListPage';
import { findMembers, type MemberOfFirm, MemberRowView } from './MemberRowView';

type Entry = ProjectFirm | MemberOfFirm;

/**
 * Rests on members having no `coperationName` property. Placeholders do have one, so they count as
 * firms.
 */
const isFirm = (entry: Entry): entry is ProjectFirm => 'coperationName' in entry;

/** Searches the people of all firms, because the user may not know the firm of a person. */
const findAnywhere = (entries: readonly Entry[], text: string) =>
  findMembers(
    entries
      .filter(isFirm)
      .flatMap(({ coperationName: firm, coperationRoles = [] }) => coperationRoles.map((one) => ({ ...one, firm }))),
    text,
  );

/** The firms of a project with the number of their people. */
export default function MemberCorpListPage({ navigation, route }: SetupListProps) {
  const { projectId, tenantId } = route.params;
  const own = { projectId, tenantId };
  // Placeholders have to be tested before firms, or they would get a count and open a member list.
  // People found by the search have no group title. Firms with 2 and 3 members give 5 people to
  // search, and someone who works for both is listed twice, each time with the firm's name.
  return (
    <SetupListPage<Entry>
      navigation={navigation}
      title={t('项目成员')}
      load={async () => inGroups(await getProjectFirms(projectId, tenantId, true))}
      titleOf={(entry) => (isFirm(entry) ? groupOf(entry) : '')}
      search={{ placeholder: t('账号/手机/人员名称'), find: findAnywhere }}
      renderRow={(entry) =>
        isFirm(entry) && isPlaceholder(entry) ? (
          <EntryRow title={entry.coperationName} />
        ) : isFirm(entry) ? (
          <EntryRow
            icon={iconOf(entry)}
            title={entry.coperationName}
            note={t('已有成员{{count}}人', { count: entry.coperationRoles?.length ?? 0 })}
            onPress={() => storage.pushNext(navigation, 'MemberListPage', { ...own, selectedCorp: entry })}
          />
        ) : (
          <MemberRowView
            member={entry}
            onPress={(member) => storage.pushNext(navigation, 'MemberDetailPage', { ...own, member })}
          />
        )
      }
    />
  );
}

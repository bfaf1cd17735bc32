import type { ChoosePersonParams, Person, UserListItem } from '#/choosers/people/chooserParams';
import { EditionConfig } from '#/core/edition';
import { t } from '#/core/i18n';
import type { Id } from '#/core/ids';
import { namedPage } from '#/core/pages';
import { storage } from '#/core/session';
import { PersonField, type PersonFieldProps } from './PersonField';

const ORGANISATIONS = 'ORG';

/** The picker also offers the current user as a separate entry, which is not a member and can't be stored. */
const membersOnly: UserListItem['filter'] = (_person, isCurrentUser) => !isCurrentUser;

const withoutEmpty = (people: (Person | null | undefined)[]): Person[] =>
  people.filter((person): person is Person => Boolean(person && (person.userId ?? person.id)));

interface NotifyProps extends PersonFieldProps {
  /** The types of the firms whose people are offered. "ORG" offers the tenant's organisations. */
  userTypes?: readonly string[];
  section?: boolean;
  /** Lets users choose themselves in the list of organisations. */
  hasCurrentUser?: boolean;
  /** The firm that is open at first. */
  unitId?: Id;
}

const toNotified = (person: Person): Person => ({
  ...person,
  userId: person.userId ?? person.id,
  id: person.id ?? person.userId,
  userName: person.userName ?? person.name,
  coperationName: person.coperationName ?? person.deptName,
});

/** A choice of people from the project's firms or the tenant's organisations. */
export function SelectNotifyUserView(props: NotifyProps) {
  const {
    userTypes = ['NBDW', 'SGDW', 'JLDW'],
    section = false,
    single = false,
    hasCurrentUser = false,
    unitId,
  } = props;
  return (
    <PersonField
      {...props}
      requiredText={t('请选择（必填）')}
      open={(chosen, answer) => {
        const users = chosen.map((person) => ({ ...person, id: person.id ?? person.userId }));
        const take = (people: Person[]) => answer(withoutEmpty(people).map(toNotified));
        if (userTypes.includes(ORGANISATIONS)) {
          const page = namedPage(EditionConfig.choosePersonPageConfig().unfoldPageName || 'ChoosePersonPageUnfold');
          storage.pushNext(props.navigation, page, {
            callback: take,
            pageTitle: t('选择人员'),
            coperationTypes: userTypes.filter((type) => type !== ORGANISATIONS),
            multipleChoose: !single,
            showCorps: true,
            showOrgs: true,
            users,
            unitId,
            hideUsers: hasCurrentUser ? [] : [{ id: storage.getMemberId() }],
          } satisfies ChoosePersonParams);
          return;
        }
        const item: UserListItem = {
          selectedUsers: users,
          onUserSelected: take,
          userTypes,
          single,
          section,
          unitId,
          showSelectedUser: true,
          filter: membersOnly,
        };
        storage.pushNext(props.navigation, 'UserListPage', { item });
      }}
    />
  );
}

interface OrgUsersProps extends PersonFieldProps {
  /** The types of firms that are offered besides the organisations. An empty list offers all. */
  coperationTypes?: readonly string[] | null;
}

/** On the organisation's pages, `id` is the id of the member. */
const fromOrganisation = (person: Person): Person => ({
  userId: person.id ?? person.userId,
  userName: person.name ?? person.userName,
  title: person.title,
  deptId: person.deptId,
  deptName: person.deptName,
  phone: person.phone,
});

/** A choice of people from the tenant's organisations and the project. */
export const SelectOrgUsersView = ({ coperationTypes, ...props }: OrgUsersProps) => (
  <PersonField
    {...props}
    requiredText={t('必填项')}
    open={(chosen, answer) =>
      storage.pushNext(
        props.navigation,
        namedPage(EditionConfig.choosePersonPageConfig().pageName || 'ChoosePersonPage'),
        {
          pageTitle: t('人员'),
          users: chosen.map((person) => ({ ...person, id: person.userId, name: person.userName ?? person.name })),
          callback: (people) => answer(withoutEmpty(people).map(fromOrganisation)),
          showCorps: true,
          multipleChoose: !props.single,
          ...(coperationTypes !== undefined && { coperationTypes }),
        } satisfies ChoosePersonParams,
      )
    }
  />
);

interface ReviewersProps extends PersonFieldProps {
  userTypes?: readonly string[];
  section?: boolean;
}

/** A choice of reviewers or responsible people from the project's firms. */
export function SelectReviewersView({ userTypes = ['NBDW'], section = true, ...props }: ReviewersProps) {
  return (
    <PersonField
      {...props}
      requiredText={t('必填项')}
      open={(chosen, answer) => {
        const item: UserListItem = {
          selectedUsers: chosen.map((person) => ({ ...person })),
          onUserSelected: (people) =>
            answer(withoutEmpty(people).map((person) => ({ ...person, userName: person.userName ?? person.name }))),
          userTypes,
          single: props.single ?? false,
          section,
          showSelectedUser: false,
          simple: true,
          filter: membersOnly,
        };
        storage.pushNext(props.navigation, 'UserListPage', { item });
      }}
    />
  );
}

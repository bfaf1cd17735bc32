/*
 * Builds the group trees for choosing people from the tenant's organisations and the project.
 * sourcesOf only describes the groups: requests sit in their ask functions and start when a caller
 * runs them. It returns a tree for browsing and a search function that makes one group per
 * permitted source. As one person can come from several sources, withoutDuplicates supplies a
 * filter for the rows.
 */
import { t } from '#/core/i18n';
import { type Id, sameId } from '#/core/ids';
import { findPeople, indexPeople } from '#/core/pinyin/peopleSearch';
import type { Organisation } from '#/core/records';
import { storage } from '#/core/session';
import { listToTree, type TreeNode } from '#/core/tree';
import { getAllDeptsList } from '#/services/organisation';
import {
  getProjectAllMembers,
  getTenantAllOrgsMembers,
  searchProjectMember,
  searchTenantOrgsMember,
} from '#/services/people';
import { choiceOf, idOf, sameUnit } from './choice';
import type { ChoosePersonParams, Person } from './chooserParams';
import { loadFirms, membersOf } from './firms';
import { type Branch, type PeopleGroup, peopleOf } from './groups';

const branchOf = (people: readonly Person[]): Branch => ({ groups: [], people });

/**
 * Builds the whole subtree at once, but the members of each organisation wait for its ask.
 * `untitled` passes down to all levels, while only a root gets the ORG unit.
 */
const toGroup = (node: TreeNode<Organisation>, untitled: boolean, isRoot = false): PeopleGroup => ({
  key: `organisation:${node.id}`,
  name: node.name,
  unit: isRoot ? 'ORG' : undefined,
  untitled,
  groups: node.children.map((child) => toGroup(child, untitled)),
  ask: async () => branchOf(await getTenantAllOrgsMembers(node.id)),
});

async function loadOrganisations(untitled: boolean): Promise<Branch> {
  const list = await getAllDeptsList({ types: 'GROUP,COMPANY,DEPARTMENT' });
  return { groups: listToTree(list).treeData.map((root) => toGroup(root, untitled, true)), people: [] };
}

/**
 * Firms arrive with their members, so these groups need no ask. A firm starts open if it is the
 * only one, if it is the requested unit, or if it contains a chosen person.
 */
async function loadFirmGroups(projectId: Id, { coperationTypes, unitId, users }: ChoosePersonParams): Promise<Branch> {
  const firms = await loadFirms(projectId, coperationTypes);
  const { find } = choiceOf(users ?? [], sameUnit);
  const groups = firms.map((firm): PeopleGroup => {
    const people = membersOf(firm).map((person) => ({ ...person, deptName: firm.coperationName }));
    return {
      key: `firm:${firm.id}`,
      name: firm.coperationName,
      unit: firm.coperationAuthEnum,
      open: firms.length === 1 || sameId(firm.deptId, unitId) || people.some(find),
      people,
    };
  });
  return { groups, people: [] };
}

/** The groups of a picker, and the groups that search the server for a text. */
interface Sources {
  tree: Branch;
  search: (keywords: string) => readonly PeopleGroup[];
}

/**
 * `isProjectFirst` puts the project's people at the top, for callers that mostly need them. Without a network, only the
 * firms of the project and their people are available.
 */
export function sourcesOf(params: ChoosePersonParams, isProjectFirst: boolean, isOffline: boolean): Sources {
  const { hideCorps, showCorps } = params;
  // Hiding titles takes effect only if the project comes first. It then applies to the project's
  // own title and to the organisations.
  const hideGroup = isProjectFirst && !!params.hideGroup;
  // params.projectId counts only if the project does not come first. Otherwise, or if it is
  // missing, the stored project is used.
  const projectId = (!isProjectFirst && params.projectId) || storage.loadProject();
  const project: PeopleGroup = {
    key: 'project',
    name: t('项目协作单位人员'),
    unit: 'XXZDW',
    open: isProjectFirst,
    untitled: hideGroup,
    // Offline the people are grouped by firm even without showCorps, since that path uses the list
    // of firms instead of the member request.
    ask: async () =>
      showCorps || isOffline ? loadFirmGroups(projectId, params) : branchOf(await getProjectAllMembers(projectId)),
  };
  const organisations: PeopleGroup = {
    key: 'organisations',
    name: '',
    untitled: true,
    ask: () => loadOrganisations(hideGroup),
  };
  // The keywords are part of the key, so answers stored by key for one text can't appear under
  // another. A null reply counts as no match, and as the group is untitled, toEntries adds no row
  // for an empty result.
  const found = (key: string, find: () => ReturnType<typeof searchProjectMember>): PeopleGroup => ({
    key: `found:${key}`,
    name: '',
    untitled: true,
    ask: async () => branchOf((await find()) ?? []),
  });
  // showOrgs counts as true if it is not given, but being offline removes the organisations from
  // both the tree and the search.
  const ofTenant = (params.showOrgs ?? true) && !isOffline ? [organisations] : [];
  const ofProject = hideCorps ? [] : [project];
  const foundInFirms = (keywords: string): PeopleGroup => ({
    key: `found:firms:${keywords}`,
    name: '',
    untitled: true,
    // Searches on the device: loads the firms, flattens their members and matches the keywords
    // against an index of them.
    ask: async () => {
      const people = peopleOf(await loadFirmGroups(projectId, params));
      return branchOf(findPeople(indexPeople(people), keywords));
    },
  });
  return {
    tree: { groups: isProjectFirst ? [...ofProject, ...ofTenant] : [...ofTenant, ...ofProject], people: [] },
    // Uses the same two source lists as the tree, so a hidden source is not searched either.
    // Results of the tenant come before those of the project, whatever the order in the tree.
    search: (keywords) => [
      ...ofTenant.map(({ key }) => found(`${key}:${keywords}`, () => searchTenantOrgsMember({ keywords }))),
      ...ofProject.map(({ key }) =>
        isOffline
          ? foundInFirms(keywords)
          : found(`${key}:${keywords}`, () => searchProjectMember({ projectId, keywords })),
      ),
    ],
  };
}

/** Returns a filter that drops duplicates: a person in a department may come from both the tenant and the project. */
export function withoutDuplicates(): (person: Person) => boolean {
  // The set lives as long as the returned filter, so each pass over the rows needs a new one. A
  // second pass with the same filter would drop everybody.
  const seen = new Set<string>();
  return (person) => {
    // The department is part of the key: user 41 in departments 200 and 300 stays twice, but a
    // second record for 200 is dropped.
    const key = `${idOf(person)} ${person.deptId}`;
    // Set.add returns the set, which is truthy, so the first record is remembered and accepted in
    // one step.
    return !seen.has(key) && !!seen.add(key);
  };
}

/*
 * Checks the predicates through `AuthorityUtil`, from stored rights to the final answer. One test
 * goes through the rows of both tables and derives the expected rights from each name. A table of
 * cases then covers rules that a name cannot tell, such as the state of a bill, its creator or the
 * edition. Each test starts from empty storage with the same project and user.
 */
import '#/transport/testing/localServer';
import { TYPE_PROJECT_INSPECTION } from '#/core/constants';
import { EditionConfig } from '#/core/edition';
import type { Id } from '#/core/ids';
import { storage } from '#/core/session';
import { clientRecord } from '#/platform/client';
import { AuthorityUtil } from '../AuthorityUtil';
import { enterpriseRows, projectRows } from './rows';
import type { Row } from './toPredicates';

/**
 * The id of the current user. Cases compare it with 32, as a number and as text, since creators
 * may come as either.
 */
const me = '31';
/**
 * Stores rights by module code. Without `project` no project is passed on, and the cases below
 * rely on the rights then applying to the current one.
 */
const grant = (rights: Record<string, string[]>, project?: Id) => {
  for (const [code, held] of Object.entries(rights)) storage.setActionRights(code, held, false, project);
};

// The reset has to come first, because it would otherwise remove the project and the user that are
// saved here.
beforeEach(() => {
  storage.resetStorageData();
  storage.savePortalType('PROJECT');
  storage.saveProject('2001', '滨江花园一期');
  storage.saveTenant(me);
});
// `clientRecord.web` is a plain field and not a mock, so restoring the mocks does not reset it.
// Left at true, it would make later tests run as the web edition.
afterEach(() => {
  jest.restoreAllMocks();
  clientRecord.web = false;
});

const browse = ['BrowseAll', 'BrowseSelf', 'BrowseGrant', 'BrowseUnit', 'BrowsePublish'];
const modify = ['ModifyAll', 'ModifySelf', 'ModifyGrant'];
const remove = ['DeleteAll', 'DeleteSelf'];

/** The rights that are expected from a predicate's name. */
const rightsMeant = (name: string): string[] => {
  // `isMeasurementCheckDelete` gives the delete rights, `isProgressManagementSupervisionAll` the
  // browse rights, and `isProgressManagementSupervisionModify` falls through to the modify rights.
  // A new row whose name fits none of the patterns is expected to need a modify right.
  if (name.includes('Delete')) return remove;
  return /Brow|Show$|SupervisionAll$|^hasOffline/.test(name) ? browse : modify;
};

/** One case for each row and each type of bill in it. */
const rowCases = (rows: Record<string, Row>, level?: Id) =>
  Object.entries(rows).flatMap(([name, [module, , ...places]]) => {
    // A row with a single module gives one case without a type. A row with a map gives one for
    // each entry, so `isQualityDeleteAuthority` gives three.
    const modules: [string | undefined, string][] =
      typeof module === 'string' ? [[undefined, module]] : Object.entries(module);
    return modules.map(([type, code]) => ({ name, type, code, places, level }));
  });

// The project 2002 differs from the current one, 2001. A predicate that ignored its project
// argument would therefore read the wrong rights and be reported.
test('every predicate depends on the rights that its name suggests, for its own module and project', () => {
  const elsewhere = '2002';
  const all = [...browse, ...modify, ...remove];
  const rows = [...rowCases(projectRows), ...rowCases(enterpriseRows, storage.enterprise)];
  // Collects the failing rows instead of stopping at the first, so that one run names them all.
  const broken = rows.filter(({ name, type, code, places, level }) => {
    // Rows that take a project are asked about 2002. Enterprise rows use their level, and for the
    // others the project stays undefined, which means the current one.
    const project = places.includes('project') ? elsewhere : level;
    // The state is not a draft and the creator is not the user, so DeleteSelf cannot help here.
    // Delete predicates have to answer by DeleteAll, and the cases below cover own bills and
    // drafts.
    const given = { type, project, state: 'reviewed', ignored: {}, creator: 'somebody else' };
    const predicate = AuthorityUtil[name as keyof typeof AuthorityUtil] as (...args: unknown[]) => boolean;
    const ask = (rights: string[], place?: Id) => {
      // Rights from the previous question must go first, or the second and third questions could
      // be answered by what the first one granted.
      storage.removeItem(`actionRights_${storage.getUserId()}`);
      grant({ [code]: rights }, place);
      // `places` names the parameters in order, so `isQualityDeleteAuthority` is called with the
      // type, the state and the project.
      return predicate(...places.map((place) => given[place]));
    };
    const meant = rightsMeant(name);
    const others = all.filter((right) => !meant.includes(right));
    // A row is broken if the meant rights are not enough, if all the other rights together are, or
    // if every right on project 2003 counts for the project in question.
    return !ask(meant, project) || ask(others, project) || ask(all, '2003');
  });
  expect(broken.map(({ name, type }) => [name, type])).toEqual([]);
});

/**
 * `ask` is a function because the rights must be stored before the predicate runs. The table
 * itself is built before any test and its `beforeEach`.
 */
type Case = [what: string, rights: Record<string, string[]>, ask: () => unknown, answer: unknown];

const { TYPE_PROJECT_INSPECTION_ENVIRONMENT: environment, TYPE_PROJECT_INSPECTION_OTHER: others } =
  TYPE_PROJECT_INSPECTION;
const environmentCheck = 'Tellan_Project_Inspection_Environment_Check';
/**
 * The mock has to be in place before `ask` runs, and it stays until `afterEach` restores it.
 */
const withEnvironment = <T>(ask: () => T) => {
  jest.spyOn(EditionConfig, 'hasPatrolInpspectionEnvironmentManagementModule').mockReturnValue(true);
  return ask();
};
/**
 * Shared by two cases that differ only in the state of the bill: "staged" may be deleted with this
 * right, "reviewed" may not.
 */
const mayDelete = { Quality_Check: ['DeleteSelf'] };
const patrols = 'Tellan_Project_Inspection_Quality_Check';
const approval = { Tellan_Progress_Management_Approval: ['BrowseAll'] };

test.each<Case>([
  [
    'a draft can be deleted with the right on own bills',
    mayDelete,
    () => AuthorityUtil.isQualityDelete(null, 'staged'),
    true,
  ],
  ['a submitted bill cannot', mayDelete, () => AuthorityUtil.isQualityDelete(null, 'reviewed'), false],
  [
    'the newer acceptance can be created, not deleted',
    { Quality_Accept_New: ['ModifySelf', 'DeleteAll'] },
    () => [
      AuthorityUtil.isQualityCreateAuthority('acceptance_new'),
      AuthorityUtil.isQualityDeleteAuthority('acceptance_new', 'staged'),
    ],
    [true, false],
  ],
  [
    'safety has no acceptance bills',
    { Safety_Check: ['BrowseAll'], Safety_Practice: ['BrowseAll'] },
    () => AuthorityUtil.isSafetyBrowserAuthority('acceptance'),
    false,
  ],
  [
    'a device can be deleted by its creator only',
    { Quality_Facility: ['DeleteSelf'] },
    () => [AuthorityUtil.isEquipmentDelete(null, Number(me)), AuthorityUtil.isEquipmentDelete(null, 32)],
    [true, false],
  ],
  [
    'an inspection form of another user',
    { InspectionForm_Check: ['ModifySelf', 'DeleteSelf'] },
    () => [
      AuthorityUtil.isInspectionFormCheckSubmit(null, true),
      AuthorityUtil.isInspectionFormCheckSubmit(null, false),
      AuthorityUtil.isInspectionFormCheckDelete(null, false),
    ],
    [true, false, false],
  ],
  [
    'an edition without inspection forms',
    { InspectionForm_Check: ['BrowseAll', 'ModifyAll', 'DeleteAll'] },
    () => {
      // The rights are granted in full, so only the edition can make the answer false. One true
      // answer from either predicate would fail the case.
      jest.spyOn(EditionConfig, 'hasInpsectionFormsModule').mockReturnValue(false);
      return AuthorityUtil.isInspectionFormBrowser() || AuthorityUtil.isInspectionFormCreate();
    },
    false,
  ],
  [
    'any right on patrol records lets fixed points be seen',
    { STD_Field_Tellan_Safety_Patrol_Record_For_Mobile: ['DeleteSelf'] },
    () => [AuthorityUtil.isBrowseFixPoint(), AuthorityUtil.isCreateFixPoint(), AuthorityUtil.isDeleteFixPointTask()],
    [true, false, true],
  ],
  [
    'other patrols alone do not open the feature',
    { Tellan_Project_Inspection_Others_Check: ['BrowseAll', 'ModifySelf'] },
    () => [
      AuthorityUtil.hasPatrolInspectionBrowserAuthority(),
      AuthorityUtil.hasPatrolInspectionOthersBrowserAuthority(),
      AuthorityUtil.hasPatrolInspectionCreateAuthority(others.code),
    ],
    [false, true, true],
  ],
  [
    'an edition without environment patrols',
    { [environmentCheck]: ['BrowseAll', 'ModifyAll', 'DeleteAll'] },
    () => [
      AuthorityUtil.hasPatrolInspectionBrowserAuthority(),
      AuthorityUtil.hasPatrolInspectionCreateEnvironmentAuthority(),
      AuthorityUtil.hasPatrolInspectionDeleteAuthority(environment.code, me),
    ],
    [false, false, false],
  ],
  [
    'an edition with environment patrols',
    { [environmentCheck]: ['BrowseAll', 'ModifyAll'] },
    () =>
      withEnvironment(() => [
        AuthorityUtil.hasPatrolInspectionBrowserAuthority(),
        AuthorityUtil.hasPatrolInspectionCreateAuthority(environment.code),
        AuthorityUtil.hasPatrolInspectionCreateRectifyAuthority(environment.code),
      ]),
    [true, true, false],
  ],
  [
    'a patrol can be deleted by its creator only',
    { [patrols]: ['DeleteSelf'] },
    () => [
      AuthorityUtil.hasPatrolInspectionDeleteQualityAuthority(me),
      AuthorityUtil.hasPatrolInspectionDeleteQualityAuthority('32'),
      AuthorityUtil.hasPatrolInspectionDeleteSafetyAuthority(me),
    ],
    [true, false, false],
  ],
  [
    'published drawings and models, but no documents',
    {
      Tellan_Model_Drawing: ['BrowsePublish'],
      Tellan_Model_Document: ['BrowsePublish'],
      Tellan_Document: ['BrowsePublish'],
    },
    () => [
      AuthorityUtil.isDocDrawingBrowser(),
      AuthorityUtil.isDocModelBrowser(),
      AuthorityUtil.isDocProjectBrowser(),
      AuthorityUtil.isDocBrowser('Tellan_Document_For_Mobile'),
    ],
    [true, true, false, false],
  ],
  ['progress photos if no right is configured', {}, () => AuthorityUtil.isProjectImageProgressEdit(), true],
  [
    'progress photos with the right to read only',
    { Tellan_Statistics_Image_Progress: ['BrowseAll'] },
    () => AuthorityUtil.isProjectImageProgressEdit(),
    false,
  ],
  [
    'the flow that approves a plan',
    approval,
    () => [
      AuthorityUtil.loadProgressManagementApprovalModuleCode('PLAN_WEEK'),
      AuthorityUtil.loadProgressManagementApprovalModuleCode('PLAN_YEAR', 'Delay'),
    ],
    ['Tellan_Week_Plan_Start_Flow', 'Tellan_Plan_Delay_Flow'],
  ],
  ['no approvals', {}, () => AuthorityUtil.loadProgressManagementApprovalModuleCode('PLAN_WEEK'), null],
])('%s', (_, rights, ask, answer) => {
  // Must precede `ask`, which reads the stored rights at once.
  grant(rights);
  expect(ask()).toEqual(answer);
});

test("the client's own album is available on a phone whose menu contains it, never in the web edition", () => {
  const code = 'Tellan_Local_Photo';
  expect(AuthorityUtil.hasAppGalleryAuthority()).toBe(false);
  // The album has to be among the modules of the current project, 2001. The edition is switched
  // only afterwards, which shows that the web client refuses it despite the entry.
  storage.setActionRightsAll('2001', {
    availableMenus: [{}],
    availableModules: [{ [code]: { id: 1, code, name: '相册' } }],
    onlineOnlyMenus: [{}],
  });
  expect(AuthorityUtil.hasAppGalleryAuthority()).toBe(true);
  clientRecord.web = true;
  expect(AuthorityUtil.hasAppGalleryAuthority()).toBe(false);
});

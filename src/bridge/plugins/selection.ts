/*
 * Offers a web page the client's own pickers and forms. Nearly all actions follow one path:
 * `askPage` opens a page of the client with parameters built from the page's config, and the
 * callback among these parameters delivers the answer. Where the config is spread into the
 * parameters, the callback comes after it and cannot be displaced. The defaults here fill in what
 * a page leaves out, some of them field by field and some only if there is no config at all.
 */
import { TYPE_CODE_QUALITY_ACCEPTANCE_NEW } from '#/core/constants';
import { EditionConfig } from '#/core/edition';
import { t } from '#/core/i18n';
import { storage } from '#/core/session';
import { type Action, list, type Plugin, plain } from '../action';
import { requestFromPage } from '../fromPage';
import { askPage } from '../openPage';
import { parsed } from '../script';
import { chooseElement, choosePoint } from './bimPickers';
import { peoplePicker } from './peoplePicker';

type Config = Record<string, unknown>;

interface Choice {
  config?: Config;
  selectedData?: unknown;
  selectedDatas?: unknown[];
}

/**
 * Used only if the page sends no config; the two are not merged. A config of { showCorps: true }
 * alone leaves `multipleChoose` and the other fields undefined.
 */
const organisationDefaults = {
  pageTitle: '选择人员',
  showCorps: false,
  showOrgs: true,
  hideUsers: [],
  hideCorps: false,
  multipleChoose: true,
  coperationTypes: ['JSDW', 'SJDW', 'JLDW', 'SGDW', 'NBDW'],
};

/**
 * An empty title, or one that is not text, counts as missing.
 */
const titleOf = (config: Config | undefined, usual: string): string =>
  typeof config?.title === 'string' && config.title ? config.title : usual;

/** People from the tenant's organisations and from the project. */
const chooseMembers = (name: 'pageName' | 'unfoldPageName', fallback: string): Action =>
  plain<Choice>(({ selectedDatas, config = organisationDefaults }, view) =>
    askPage(view, EditionConfig.choosePersonPageConfig()[name] || fallback, (callback) => {
      const { pageTitle, hideUsers, showCorps, hideCorps, showOrgs, coperationTypes, multipleChoose } =
        config as Config;
      const people = { users: selectedDatas, hideUsers, coperationTypes, multipleChoose };
      // Only text can be translated. Any other title is passed on as undefined.
      const title = typeof pageTitle === 'string' ? t(pageTitle) : undefined;
      return {
        pageTitle: title,
        ...people,
        showCorps,
        hideCorps,
        showOrgs,
        callback,
        projectId: storage.loadProject(),
      };
    }),
  );

/** A form of the client whose record can be linked to the one on the web page. */
const createWith = (page: string, title: string): Action =>
  plain<Choice>(async ({ config }, view) => {
    // The config may replace the title, but not the last two fields: the form needs
    // `sourceCallback` to return its record.
    const params = (sourceCallback: (bill: string) => void) => ({
      qualityTitle: t(title),
      ...config,
      hasRelationForm: true,
      sourceCallback,
    });
    // The form hands over its record as text, which is parsed here so that the web page receives
    // the value itself.
    return parsed(await askPage(view, page, params));
  });

/**
 * Like the defaults for people, these stand in for a missing config as a whole. A page that sends
 * its own config has to name every field it relies on.
 */
const treeDefaults = {
  moduleDataKey: 'openTreeDataSelectPage',
  dataList: [],
  selectedItems: [],
  multiple: false,
  canSelectRoot: false,
  onlyLeafCheck: false,
  idKey: 'id',
  parentIdKey: 'parentId',
  search: true,
};

interface DocumentConfig {
  sourceType?: string[];
  single?: boolean;
  mime?: string[];
  baseUrl?: string;
}

interface DocumentEntry {
  isFolder?: boolean;
  folder?: boolean;
  filename?: string;
}

/**
 * Takes the endings first and returns the filter that the document page applies to its files. With
 * the ending "pdf", "Plan.PDF" stays, while "Plan.txt", folders and entries without a filename go.
 * Only the end of the name is compared, so an ending without a dot also matches a name such as
 * "mypdf". An empty list of endings lets everything through, folders included.
 */
const documentFilter =
  (endings: string[]) =>
  (files: DocumentEntry[]): DocumentEntry[] =>
    endings.length
      ? files.filter(
          ({ isFolder, folder, filename }) =>
            !(isFolder || folder) && endings.some((ending) => filename?.toLowerCase().endsWith(ending.toLowerCase())),
        )
      : files;

/** The client's own pickers and forms. Each returns what the user has chosen or created. */
export const selection: Plugin = {
  selectCheckPoint: plain<Choice & { qualityType?: unknown }>(
    ({ selectedData, qualityType = { code: TYPE_CODE_QUALITY_ACCEPTANCE_NEW }, config = {} }, view) =>
      askPage(view, 'CheckPointPage', (callback) => ({
        config,
        qualityType,
        selectedCheckPoint: selectedData,
        callback,
      })),
  ),
  chooseBlueprint: choosePoint(),
  chooseBlueprintWithHistoryVersion: choosePoint({ ofAllVersions: true }),
  chooseModel: chooseElement(),
  chooseModelWithHistoryVersion: chooseElement({ ofAllVersions: true }),
  chooseUsers: plain(peoplePicker),
  chooseOrgAndCorperationMembers: chooseMembers('pageName', 'ChoosePersonPage'),
  chooseOrgAndCorperationMembersUnfold: chooseMembers('unfoldPageName', 'ChoosePersonPageUnfold'),
  chooseFacilityTypes: plain<Choice>(({ config }, view) =>
    askPage(view, 'FacilityNameListPage', (callback) => ({ hasDevice: true, ...config, callback })),
  ),
  createSeasonProblem: plain<Choice>(({ config = {} }, view) =>
    askPage(view, 'SeasonInspectionProblemAddPage', (successCallback) => {
      // The trace and the question states are parameters of the form itself. The texts and media
      // read below travel in `extra`, along with the callback that reports success.
      const { traceId, isMonth = false, qualityQuestionState, safetyQuestionState, otherQuestionState } = config;
      const { description, rectificationMeasurement, files, videos } = config;
      const extra = { successCallback, description, rectificationMeasurement, files, videos };
      return { traceId, isMonth, qualityQuestionState, safetyQuestionState, otherQuestionState, extra };
    }),
  ),
  createQualityInspection: createWith('NewPage', '新建质检问题'),
  createSafetyInspection: createWith('SafetyCreatePage', '新建安全检查单'),
  chooseDocs: plain<{ config?: DocumentConfig }>(({ config = {} }, view) =>
    askPage(view, 'DocProjectChooseMainPage', (callback) => {
      // Each field has its own default, so a config with only `single` still offers the three
      // document types. An empty `mime` list is not replaced and switches the filter off.
      const { sourceType = ['DOC'], single = true, mime = ['pdf', 'docx', 'doc'], baseUrl = 'doc' } = config;
      const name = t('选择文件');
      // Only the first source type is used: ["A", "B"] opens the page for "A", and an empty list
      // falls back to "DOC".
      const kind = { baseUrl, type: sourceType[0] ?? 'DOC', moduleCode: 'Tellan_Document_For_Mobile' };
      return { title: name, item: { ...kind, name, single, filter: documentFilter(mime), callback } };
    }),
  ),
  openSelectPage: plain<Choice & { dataList?: unknown[] }>(({ dataList = [], config }, view) =>
    askPage(view, 'CheckListPage', (callback) => ({
      title: titleOf(config, t('请选择')),
      // The list page asks for its data through a function. Here it gets the entries that the web
      // page has sent, without a request.
      loadData: () => dataList,
      callback,
    })),
  ),
  openTreeDataSelectPage: list<Choice>(({ config = treeDefaults as Config }, view) =>
    askPage(view, 'TreeDataSelectPage', (answer) => ({
      config: { ...config, options: requestFromPage(Object(config.options)) },
      title: titleOf(config, t('请选择')),
      asNodes: true,
      // If the user leaves, the page gets its own selection back with `false`.
      callback: (...itemsAndConfirmed: unknown[]) => answer(itemsAndConfirmed),
    })),
  ),
};

import { processUrlParams } from '#/core/constants/urlParams';
import type { Id } from '#/core/ids';
import { logError } from '#/core/log';
import type { CooperationCorp } from '#/core/records';
import { storage } from '#/core/session';
import type { JsonReply } from '#/transport/request';
import { type Mapping, moduleOfflineData, type OfflineDataSource } from '../moduleOfflineData';
import { select, storedPath } from './mapping';

type StoredReply = (path: string) => Promise<JsonReply<unknown>>;

/** Answers the requests that match a pattern from the reply to another request. */
interface Rule {
  reg: RegExp;
  loadData(groups: readonly string[], stored: StoredReply): Promise<JsonReply<unknown>>;
  /** The other reply contains everything of these. */
  isPart?: boolean;
}

const mapped = (reg: RegExp, dataUrl: string, mapping: Mapping): Rule => ({
  reg,
  loadData: async (groups, stored) => select(await stored(storedPath(dataUrl, mapping, groups)), mapping, groups),
});

const fullSize = '/kelvo/attachment/attachment/url?objectId={objectId}&thumbnail=false';
const ofObject: Mapping = { replaceKeys: [{ index: 1, dataKey: '{objectId}' }] };

const firms = '/pmbasic/projects/{projectId}/coperationCorps/list?withMember=true';
const ofProject: Mapping = { replaceKeys: [{ index: 1, dataKey: '{projectId}' }] };

const everyFirm = '/pmbasic/projects/{projectId}/supporters?deptTypeEnums=JSDW,SJDW,JLDW,SGDW';

/** The path of all firms on a project. Forms request only some types of them. */
export const allFirms = (projectId: Id): string => everyFirm.replace('{projectId}', String(projectId));

/** The records of all modules are stored under this path, whatever codes are requested. */
export const MODULE_RECORDS = '/app/modules';

const builtIn: Rule[] = [
  mapped(/\/app\/modules\?codes=/, MODULE_RECORDS, { retArray: true }),
  // A downloaded file is also used as its own preview and thumbnail.
  mapped(/\/kelvo\/attachment\/attachment\/viewingUrl\?objectId=([^&]+)/, fullSize, ofObject),
  mapped(
    /\/kelvo\/attachment\/attachment\/url\?objectId=([^&]+)&thumbnail=true&thumbnailSize=origin/,
    fullSize,
    ofObject,
  ),
  mapped(
    /\/kelvo\/attachment\/attachment\/url\?objectId=([^&]+)&signedURLBehavior=BROWSER_PREVIEW/,
    fullSize,
    ofObject,
  ),
  {
    ...mapped(/\/pmbasic\/projects\/(\d+)\/coperationCorps\/list\?&?coperationTypes=([A-Z,]*)&withMember=true/, firms, {
      ...ofProject,
      multirecordKeys: [{ index: 2, dataKey: 'coperationAuthEnum' }],
      retArray: true,
    }),
    isPart: true,
  },
  {
    ...mapped(/\/pmbasic\/projects\/(\d+)\/supporters\?deptTypeEnums=([A-Z,]*)/, everyFirm, {
      ...ofProject,
      multirecordKeys: [{ index: 2, dataKey: 'deptTypeEnum' }],
      retArray: true,
    }),
    isPart: true,
  },
  {
    reg: /\/pmbasic\/projects\/(\d+)\/coperationCorps\/(\d+)\/coperationRoles\?active=true/,
    loadData: async (groups, stored) => {
      const { data } = await stored(storedPath(firms, ofProject, groups));
      const firm = ((data ?? []) as CooperationCorp[]).find(({ id }) => String(id) === groups[2]);
      return { data: firm?.coperationRoles?.filter(({ active }) => active !== false) ?? [] };
    },
  },
];

const rulesOf = ({ dataUrl, mappings = [] }: OfflineDataSource): Rule[] =>
  mappings.flatMap((mapping) =>
    (mapping.urlRegs ?? []).flatMap((pattern) => {
      try {
        return mapped(new RegExp(pattern), dataUrl, mapping);
      } catch (error) {
        logError(`offline rule ${pattern}`, error);
        return [];
      }
    }),
  );

/** If several modules name the same data, the first one is used. */
const serverRules = (): Rule[] => {
  const sources = moduleOfflineData().filter(({ dataUrl, mappings }) => dataUrl && mappings?.length);
  return sources
    .filter(({ dataUrl }, index) => sources.findIndex((one) => one.dataUrl === dataUrl) === index)
    .flatMap(rulesOf);
};

/** Whether the offline data of a module name a POST to this path. Such a POST only reads. */
export const isReadingPost = (path: string): boolean => {
  const asked = moduleOfflineData().filter(({ method }) => method?.toUpperCase() === 'POST');
  return (
    asked.some(({ dataUrl }) => processUrlParams(dataUrl) === path) ||
    asked.flatMap(rulesOf).some(({ reg }) => reg.test(path))
  );
};

let rules: Rule[] | undefined;
let modulesOfRules: unknown;

/** All rules, the client's own first. They are cached until the project has other modules, or `force` is set. */
export const loadSubDataMaping = (force = false): Rule[] => {
  const modules = storage.loadAuthority('availableModules')?.items[0];
  if (!rules || force || modules !== modulesOfRules) rules = [...builtIn, ...serverRules()];
  modulesOfRules = modules;
  return rules;
};

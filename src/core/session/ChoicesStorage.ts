import type { Id } from '../ids';
import type { CooperationCorp } from '../records';
import { RightsStorage } from './RightsStorage';

export interface MessageNumbers {
  noticeCount: number;
  markupCount: number;
}

/** A record that the user selected last. The page that stores it defines the other fields. */
export interface Choice {
  id: Id;
  name: string;
  [field: string]: unknown;
}

const drawingBaseUrl = '/construct-model/drawing';
const modelBaseUrl = '/construct-model/model';

/** What pages remember between visits, and states that survive a restart. */
export class ChoicesStorage extends RightsStorage {
  /** In a browser: the current project uses local data. */
  isOfflineModal: boolean | undefined;
  /** The offline task on which the user is working. */
  currentMyOfflineTask: unknown;
  /** The page that a push message or a launch link wants to open. */
  outOpenData:
    | { tenantId?: Id; projectId?: Id; owner?: { id: Id; name: string }; [member: string]: unknown }
    | undefined;
  /** The camera's watermark settings have been loaded. */
  hasWatermarkSetting: boolean | undefined;

  setOfflineState(online: boolean | number): void {
    this.setItem('onlineState', online);
  }
  /** True means online. */
  getOfflineState(): boolean {
    const state = this.getItem<boolean | number>('onlineState');
    return state === undefined || state === true || state === 1;
  }
  setToOnlineIsShow(flag: boolean): void {
    this.setItem('toOnlineIsShow', flag);
  }
  getToOnlineIsShow(): boolean | undefined {
    return this.getItem('toOnlineIsShow');
  }
  setToOfflineIsShow(flag: boolean): void {
    this.setItem('toOfflineIsShow', flag);
  }
  getToOfflineIsShow(): boolean | undefined {
    return this.getItem('toOfflineIsShow');
  }
  resetOnOffLineShow(flag: boolean): void {
    this.setToOnlineIsShow(flag);
    this.setToOfflineIsShow(flag);
  }

  /** If set, the next request for a bill's details returns the local copy of a bill that could not be sent. */
  setFailState(flag: boolean): void {
    this.setItem(this.userKey('failState'), flag);
  }
  getFailState(): boolean {
    return this.getItem<boolean>(this.userKey('failState')) ?? false;
  }
  setFailItem(item: unknown): void {
    this.setItem(this.userKey('failItem'), item);
  }
  getFailItem<T>(): T | undefined {
    return this.getItem<T>(this.userKey('failItem'));
  }

  getMessageNumberInfo(): MessageNumbers {
    const stored = this.getItem<Partial<MessageNumbers>>(this.makeProjectLevelKey('messageNumbers'));
    return { noticeCount: stored?.noticeCount ?? 0, markupCount: stored?.markupCount ?? 0 };
  }
  saveMessageNumberInfo(numbers: Partial<MessageNumbers>): void {
    this.setItem(this.makeProjectLevelKey('messageNumbers'), numbers);
  }
  /** Changes the counters by the given numbers, which may be negative. */
  updateMessageNumberInfo(change: { noticeCountUpdate?: number | null; markupCountUpdate?: number | null }): void {
    const { noticeCount, markupCount } = this.getMessageNumberInfo();
    this.saveMessageNumberInfo({
      noticeCount: Math.max(0, noticeCount + (change.noticeCountUpdate ?? 0)),
      markupCount: Math.max(0, markupCount + (change.markupCountUpdate ?? 0)),
    });
  }

  /** The role of the user's company in the current project: contractor, supervisor or owner. */
  setIsSGDW(flag: boolean): void {
    this.setItem(this.makeProjectLevelKey('isSGDW'), flag);
  }
  isSGDW(): boolean {
    return this.getItem<boolean>(this.makeProjectLevelKey('isSGDW')) ?? false;
  }
  setIsJLDW(flag: boolean): void {
    this.setItem(this.makeProjectLevelKey('isJLDW'), flag);
  }
  isJLDW(): boolean {
    return this.getItem<boolean>(this.makeProjectLevelKey('isJLDW')) ?? false;
  }
  setIsJSDW(flag: boolean): void {
    this.setItem(this.makeProjectLevelKey('isJSDW'), flag);
  }
  isJSDW(): boolean {
    return this.getItem<boolean>(this.makeProjectLevelKey('isJSDW')) ?? false;
  }
  setMyCorperationId(id: Id | undefined): void {
    this.setItem(this.makeProjectLevelKey('myCorperationId'), id);
  }
  getMyCorperationId(): Id | undefined {
    return this.getItem(this.makeProjectLevelKey('myCorperationId'));
  }

  setLastSegment(segment: Choice): void {
    this.setItem(this.makeProjectLevelKey('lastSegment'), segment);
  }
  getLastSegment(): Choice | undefined {
    return this.getItem(this.makeProjectLevelKey('lastSegment'));
  }

  /** The values with which the next form of this kind starts. */
  setLastChoice(name: string, choice: object): void {
    this.setItem(this.makeProjectLevelKey(`lastChoice_${name}`), choice);
  }
  getLastChoice<T extends object>(name: string): T | undefined {
    return this.getItem<T>(this.makeProjectLevelKey(`lastChoice_${name}`));
  }

  saveHistoryQualityBuild(typeCode: string, building: Choice): void {
    this.setItem(this.makeProjectLevelKey(`qualityBuild_${typeCode}`), building);
  }
  getHistoryQualityBuild(typeCode: string): Choice | undefined {
    return this.getItem(this.makeProjectLevelKey(`qualityBuild_${typeCode}`));
  }
  saveHistorySafetyBuild(typeCode: string, building: Choice): void {
    this.setItem(this.makeProjectLevelKey(`safetyBuild_${typeCode}`), building);
  }
  getHistorySafetyBuild(typeCode: string): Choice | undefined {
    return this.getItem(this.makeProjectLevelKey(`safetyBuild_${typeCode}`));
  }

  saveHistorySafetyConstruction(typeCode: string, buildingId: Id, firm: Choice): void {
    this.setItem(this.makeProjectLevelKey(`safetyFirm_${typeCode}_${buildingId}`), firm);
  }
  getHistorySafetyConstruction(typeCode: string, buildingId: Id): Choice | undefined {
    return this.getItem(this.makeProjectLevelKey(`safetyFirm_${typeCode}_${buildingId}`));
  }
  saveHistorySafetyConstructionPerson(typeCode: string, buildingId: Id, firmId: Id, person: object): void {
    this.setItem(this.makeProjectLevelKey(`safetyPerson_${typeCode}_${buildingId}_${firmId}`), person);
  }
  getHistorySafetyConstructionPerson<T extends object>(typeCode: string, buildingId: Id, firmId: Id): T | undefined {
    return this.getItem<T>(this.makeProjectLevelKey(`safetyPerson_${typeCode}_${buildingId}_${firmId}`));
  }
  saveHistorySafetyReviewers(typeCode: string, buildingId: Id, reviewers: object[]): void {
    this.setItem(this.makeProjectLevelKey(`safetyReviewers_${typeCode}_${buildingId}`), reviewers);
  }
  getHistorySafetyReviewers<T extends object>(typeCode: string, buildingId: Id): T[] | undefined {
    return this.getItem<T[]>(this.makeProjectLevelKey(`safetyReviewers_${typeCode}_${buildingId}`));
  }

  saveRecentUsePersons(persons: object[]): void {
    this.setItem(this.tenantKey('recentPersons'), persons);
  }
  getRecentUsePersons<T extends object>(): T[] {
    return this.getItem<T[]>(this.tenantKey('recentPersons')) ?? [];
  }

  /** Search terms separated by commas, the latest first. */
  setSearchHistory(type: string, text: string): void {
    this.setItem(this.userKey(`search_${type}`), text);
  }
  loadSearchHistory(type: string): string {
    return this.getItem<string>(this.userKey(`search_${type}`)) ?? '';
  }

  /** Hints that are shown once on each device. */
  saveTipProtraitLock(shown: boolean): void {
    this.setItem('tipPortraitLock', shown);
  }
  isTipProtraitLock(): boolean {
    return this.getItem<boolean>('tipPortraitLock') ?? false;
  }
  saveTipMeasureGuide(kind: number): void {
    this.setItem(`tipMeasureGuide_${kind}`, true);
  }
  isTipMeasureGuide(kind: number): boolean {
    return this.getItem<boolean>(`tipMeasureGuide_${kind}`) ?? false;
  }

  /** The model version for which the user last dismissed the notice of an update. */
  saveLastModelUpdateVersion(versionId: Id): void {
    this.setItem(this.makeProjectLevelKey('dismissedModelVersion'), versionId);
  }
  getLastModelUpdateVersion(): Id | undefined {
    return this.getItem(this.makeProjectLevelKey('dismissedModelVersion'));
  }

  drawingBaseUrl(): string {
    return drawingBaseUrl;
  }
  modelBaseUrl(): string {
    return modelBaseUrl;
  }
  /** Released versions of a project's drawings or models, the latest last. */
  private versionIds(projectId: Id, baseUrl: string): Id[] {
    return this.getItem<Id[]>(`versions_${projectId}_${baseUrl}`) ?? [];
  }
  setLatestVersionId(projectId: Id, versionId: Id, baseUrl: string = modelBaseUrl): void {
    const earlier = this.versionIds(projectId, baseUrl).filter((id) => String(id) !== String(versionId));
    this.setItem(`versions_${projectId}_${baseUrl}`, [...earlier, versionId]);
  }
  getLatestVersionId(projectId: Id, baseUrl: string = modelBaseUrl): Id | undefined {
    return this.versionIds(projectId, baseUrl).at(-1);
  }
  /** The version ids as JSON text. */
  getVersionIdArrStr(projectId: Id, baseUrl: string = modelBaseUrl): string | undefined {
    const ids = this.versionIds(projectId, baseUrl);
    return ids.length ? JSON.stringify(ids) : undefined;
  }
  getModelLatestVersionId(): Id | undefined {
    return this.getLatestVersionId(this.loadProject());
  }

  /** The model element whose properties can be shown without a network. */
  saveElementName(element: { name: string; fileId?: Id; elementId?: Id | null }): void {
    this.setItem('modelElement', element);
  }
  getElementName(): { name: string } | undefined {
    return this.getItem('modelElement');
  }
  /** Settings from the "more" menu of the model viewer. */
  saveModelPreviewSetting(setting: object): void {
    this.setItem(this.userKey('modelPreview'), setting);
  }
  /** As a JavaScript literal for the viewer's page. */
  getModelPreviewSetting(): string {
    return JSON.stringify(this.getItem(this.userKey('modelPreview')) ?? {});
  }

  /** The departments with their people, for the dashboards. */
  saveDepartments(departments: object[]): void {
    this.setItem(this.tenantKey('departments'), departments);
  }
  getDepartments<T extends object>(): T[] | undefined {
    return this.getItem<T[]>(this.tenantKey('departments'));
  }
  /** For the dashboards of editions: firms, their people, and the codes of a section and its contractor. */
  saveCompanies(projectId: Id, companies: CooperationCorp[]): void {
    this.setItem(this.userKey(`companies_${projectId}`), companies);
  }
  getCompanies(projectId: Id): CooperationCorp[] | undefined {
    return this.getItem(this.userKey(`companies_${projectId}`));
  }
  saveCompanyPersons(key: string, persons: object[]): void {
    this.setItem(this.userKey(`companyPersons_${key}`), persons);
  }
  getCompanyPersons<T extends object>(key: string): T[] | undefined {
    return this.getItem<T[]>(this.userKey(`companyPersons_${key}`));
  }
  saveSegmentAndConstrutorCode(key: string, code: string): void {
    this.setItem(this.userKey(`segmentContractor_${key}`), code);
  }
  getSegmentAndConstrutorCode(key: string): string | undefined {
    return this.getItem(this.userKey(`segmentContractor_${key}`));
  }

  /** The stage of a project that the enterprise's reports cover. */
  saveReportStage(stage: Id): void {
    this.setItem(this.makeProjectLevelKey('reportStage'), stage);
  }
  loadReportStage(): Id | undefined {
    return this.getItem<Id>(this.makeProjectLevelKey('reportStage'));
  }
}

import { t } from '#/core/i18n';
import type { Id } from '#/core/ids';
import { logError } from '#/core/log';
import { storage } from '#/core/session';
import type { AppThunk } from '#/core/state';
import { searchEquipmentData } from '#/services/equipmentAcceptance';
import { searchModuleBlueprint } from '#/services/models';
import { searchQualityData } from '#/services/quality';
import { requireData } from '#/services/request';
import { Toast } from '#/widgets/Toast';
import {
  LOAD_SEARCH_HISTORY,
  SEARCH_BIMFILE_DONE,
  SEARCH_BIMFILE_RESET,
  SEARCH_EQUIPMENT_DONE,
  SEARCH_FAILED,
  SEARCH_QUALITY_DONE,
  SEARCH_QUALITY_START,
} from './reducer';
import { SearchHistory } from './SearchHistory';
import { SEARCH_TYPE_GLOBAL } from './searchTypes';

const HITS = 3;

let newest = 0;

export const loadHistory = (type: string) => ({
  type: LOAD_SEARCH_HISTORY,
  searchHistory: SearchHistory.loadSearchHistory(type),
});

/** Puts a word in front of those that the user has searched for. */
export const rememberSearch = (keyword: string, type: string) => ({
  type: LOAD_SEARCH_HISTORY,
  searchHistory: SearchHistory.saveHistory(keyword, type),
});

export const searchStart = () => ({ type: SEARCH_QUALITY_START });
export const searchError = searchStart;
export const searchBimFileReset = () => ({ type: SEARCH_BIMFILE_RESET });

/** Runs parts of one search side by side. A later search leaves their answers without effect. */
const run =
  (parts: ((isCurrent: () => boolean) => Promise<void>)[], onEnd?: () => void): AppThunk<Promise<void>> =>
  async (dispatch) => {
    newest += 1;
    const mine = newest;
    const isCurrent = () => mine === newest;
    Toast.loading(`${t('加载中')}...`, 0, undefined, true);
    const ends = await Promise.allSettled(parts.map((part) => part(isCurrent)));
    if (isCurrent()) {
      Toast.hide();
      const failed = ends.find((end) => end.status === 'rejected');
      if (failed) {
        logError('search', failed.reason);
        dispatch({ type: SEARCH_FAILED, error: failed.reason });
        Toast.fail(t('加载失败'));
      }
    }
    onEnd?.();
  };

/** The first hits among the quality bills and among the acceptances of the project. */
export const search =
  (keywords: string, onEnd?: () => void): AppThunk<Promise<void>> =>
  async (dispatch) => {
    if (keywords) dispatch(rememberSearch(keywords, SEARCH_TYPE_GLOBAL));
    dispatch(searchStart());
    const project = storage.loadProject();
    const quality = async (isCurrent: () => boolean) => {
      const { content = [], totalElements = 0 } = requireData(await searchQualityData(project, keywords, 0, HITS));
      const hits = { qualityList: content, totalQuality: totalElements, keywords };
      if (isCurrent()) dispatch({ type: SEARCH_QUALITY_DONE, ...hits });
    };
    const equipment = async (isCurrent: () => boolean) => {
      const { content = [], totalElements = 0 } = requireData(await searchEquipmentData(project, keywords, 0, HITS));
      const hits = { equipmentList: content, totalEquipment: totalElements, keywords };
      if (isCurrent()) dispatch({ type: SEARCH_EQUIPMENT_DONE, ...hits });
    };
    await dispatch(run([quality, equipment], onEnd));
  };

const marks = /<span class='highlight-search'>|<\/span>/g;

/** Drawings (suffix "dwg") or models ("rvt") of a version by name. */
export const searchBimFile =
  (
    versionId: Id,
    keywords: string,
    suffix: string,
    isModel: boolean,
    historyType: string,
    onEnd?: () => void,
  ): AppThunk<Promise<void>> =>
  async (dispatch) => {
    if (keywords) dispatch(rememberSearch(keywords, historyType));
    dispatch(searchBimFileReset());
    const files = async (isCurrent: () => boolean) => {
      const reply = await searchModuleBlueprint(storage.loadProject(), versionId, keywords, suffix, isModel);
      const found = requireData(reply) ?? [];
      const bimFiles = found.map((file) => ({ ...file, name: file.name.replaceAll(marks, '') }));
      if (isCurrent()) dispatch({ type: SEARCH_BIMFILE_DONE, bimFiles });
    };
    await dispatch(run([files], onEnd));
  };

/*
 * Colours a model's elements by their measured results for one type of works, and lists the single
 * results of an element. Each opened file gets its own layer, whose closure holds the chosen works
 * and the results so far. Choosing works starts a load, and results are painted as they arrive.
 * The same state decides whether a form may be started and which works it receives.
 */
import { t } from '#/core/i18n';
import type { Id } from '#/core/ids';
import { logError } from '#/core/log';
import { storage } from '#/core/session';
import { stateTag } from '#/core/tokens';
import { AuthorityUtil } from '#/rights/AuthorityUtil';
import { loadMeasured, type MeasuredElement } from '#/services/measurement';
import { Toast } from '#/widgets/overlay/Toast';
import type { ElementKind, ElementLayer, ShownFile } from '../ElementKind';
import { PartialPicker, type Works } from './PartialPicker';

/** Green, because the viewer marks the selected element in blue. */
const colourOf = (isOk: boolean) => (isOk ? stateTag.done.text : '#bb0000');

/** Colours the elements at which the chosen works were measured, depending on the result. */
const openLayer = ({ fileId, call }: ShownFile): ElementLayer => {
  let works: Works | undefined;
  let isAsked = false;
  // The map holds the results by element id, and its identity also marks the current load: a
  // callback whose map is no longer this one is out of date.
  let results = new Map<string, NonNullable<MeasuredElement['items']>>();

  const paint = (colorValue: string, elementIds: Id[]) =>
    elementIds.length && call('setElementsColor', JSON.stringify({ colorValue, elementIds }));

  // Can run several times for one load, so it adds to the map and paints just the elements it was
  // given.
  const show = (mine: typeof results, elements: MeasuredElement[]) => {
    // A newer load has started, because the user chose other works or a measurement changed.
    if (mine !== results) return;
    for (const { elementId, items = [] } of elements) mine.set(String(elementId), items);
    for (const isOk of [true, false]) {
      // One failed item is enough for red: results of true and false give false. An element
      // without items counts as passed, because `every` is true for an empty list.
      const alike = elements.filter(({ items = [] }) => items.every((item) => item.isOk) === isOk);
      paint(
        colourOf(isOk),
        alike.map(({ elementId }) => elementId),
      );
    }
  };

  const load = () => {
    // This must come before `results` is replaced, as its keys are the only record of which
    // elements were painted.
    paint('', [...results.keys()]);
    const mine: typeof results = new Map();
    results = mine;
    // The picker opens by itself once per layer. If the user closes it without choosing, later
    // loads end here, and the button remains as the way to choose.
    if (!works) {
      // Without works there is nothing to show, so ask for them when the model opens.
      if (!isAsked) choose();
      return;
    }
    loadMeasured(storage.loadProject(), fileId, works.id, (elements) => show(mine, elements)).catch(
      (error: unknown) => {
        logError('measured elements of a model', error);
        // A failure of an outdated load is logged but not shown, since a newer load has taken its
        // place.
        if (mine === results) Toast.fail(t('加载失败'));
      },
    );
  };

  function choose() {
    isAsked = true;
    PartialPicker.show(works, (chosen) => {
      works = chosen;
      load();
    });
  }

  return {
    button: {
      icon: 'icon_tab_check_point',
      label: t('分部分项'),
      onPress: choose,
    },
    load,
    // Ids are turned into strings here as they are when stored; otherwise a numeric id would miss
    // its entry in the map.
    getExtraProperties: (elementId) => {
      const items = results.get(String(elementId)) ?? [];
      if (!items.length) return null;
      const rows = items.map(({ itemName = '', isOk }) => ({
        key: itemName,
        value: isOk ? t('合格') : t('不合格'),
        valueColor: colourOf(!!isOk),
      }));
      return [{ group: t('实测细项'), items: rows }];
    },
    // The works come first, because the form is given them through `formParams` and could not be
    // filled without them.
    refuse: (elementId) => {
      if (!works) return t('请先选择分部分项工程');
      return elementId ? undefined : t('请先选择构件');
    },
    formParams: () => ({ selectedPartial: works }),
  };
};

export const measurementKind: ElementKind = {
  pageTypes: {
    view: 'PAGE_TYPE_MEASUREMENT_MODEL',
    create: 'PAGE_TYPE_NEW_MEASUREMENT',
    edit: 'PAGE_TYPE_EDIT_MEASUREMENT',
  },
  mayCreate: () => AuthorityUtil.isMeasurementCreate(),
  form: 'MeasurementBasicInfoPage',
  refreshEvents: ['measurement_refreshElements'],
  hasFixedFile: true,
  openLayer,
};

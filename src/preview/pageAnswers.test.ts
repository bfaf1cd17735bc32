/*
 * Sends messages to `answerPage` and checks which scripts the page receives and which calls reach
 * the model's parts. A small page object collects the scripts instead of running them. Storage and
 * open overlays outlive a single call, so the guide test resets the one and closes the other
 * itself.
 */
import { storage } from '#/core/session';
import { closeAllOverlays } from '#/widgets/overlay';
import type { PreviewProps } from './load/previewProps';
import { answerPage, type OpenViewer } from './pageAnswers';

/**
 * The returned array stays live: a script sent after `hear` has returned, such as when a guide
 * closes, still lands in it.
 */
const hear = (file: PreviewProps, action: string, data?: unknown, parts?: object) => {
  const scripts: string[] = [];
  const page = {
    injectJavaScript: (script: string) => void scripts.push(script.replace('javascript:AppJSBridge.', '')),
  };
  const viewer = { file, page, parts, touched: {}, again: () => undefined } as OpenViewer;
  answerPage(viewer, { action, data });
  return { scripts, viewer };
};

test('markup of other users reaches the page as data, or as text for drawings', () => {
  // The quote and bracket in this text would end a call if it were pasted between quotes. It has
  // no spaces outside its strings, so parsing and writing it again gives the same text for the
  // model.
  const xdata = '{"text":"\');alert(1);//"}';
  expect(hear({ type: 'model', xdata }, 'loadMarkup').scripts).toEqual([`loadMarkup(${xdata});`]);
  expect(hear({ type: 'drawing', xdata }, 'loadMarkup').scripts).toEqual([`loadMarkup(${JSON.stringify(xdata)});`]);
  expect(hear({ type: 'model', xdata: 'alert(1)' }, 'loadMarkup').scripts).toEqual([]);
  expect(hear({ type: 'model' }, 'loadMarkup').scripts).toEqual([]);
});

test('attributes are shown for the element that was tapped last', () => {
  const asked: unknown[] = [];
  // The copy is needed because `answerPage` changes the same `touched` object later, and both
  // entries would otherwise show its last state.
  const parts = { showAttributes: (part: object, touched: object) => asked.push([part, { ...touched }]) };
  const { viewer } = hear(
    { type: 'integration' },
    'onComponentsSelectionChanged',
    { elementId: 'E7', fileId: 'F1' },
    parts,
  );
  answerPage(viewer, { action: 'onMenuClick', data: '{"action":"Attribute"}' });
  answerPage(viewer, { action: 'onComponentsSelectionChanged', data: {} });
  // The inner `data` is JSON within JSON, so it is parsed a second time to give R1. The empty
  // selection before it has cleared E7 and F1.
  answerPage(viewer, { action: 'onMenuClick', data: '{"action":"Attribute","data":"{\\"id\\":\\"R1\\"}"}' });
  expect(asked).toEqual([
    [{}, { elementId: 'E7', fileId: 'F1' }],
    [{ id: 'R1' }, { elementId: undefined, fileId: undefined }],
  ]);
});

test('the measuring guide is shown once for each kind, and measuring starts when it is closed', () => {
  storage.resetStorageData();
  const measure = (kind: number) => hear({ type: 'model' }, 'showMeasureGuideView', kind).scripts;
  const first = measure(1);
  expect(first).toEqual([]);
  // While one guide is open, another one waits for its next chance.
  expect(measure(3)).toEqual([]);
  // A guide that was held back must not be marked as seen, or it would never appear.
  expect(storage.isTipMeasureGuide(3)).toBe(false);
  closeAllOverlays();
  expect(first).toEqual(['showMeasureSVG(true);']);
  expect(measure(1)).toEqual(['showMeasureSVG(true);']);
});

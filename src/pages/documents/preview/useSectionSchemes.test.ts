/*
 * Plays the viewer's part: it sends the request for sections to the hook and records what the hook
 * injects in reply. The building changes between requests, and the reply for one of them is held
 * back until another has been answered.
 */
import { renderHook } from '@testing-library/react-native';
import { getSectionSchemes } from '#/services/documents';
import { useSectionSchemes } from './useSectionSchemes';

jest.mock('#/services/documents', () => ({ getSectionSchemes: jest.fn() }));

test('each building of an integrated model gets its own sections, and late replies are ignored', async () => {
  // Holds the functions that release the replies for building 11.
  const late: (() => void)[] = [];
  jest.mocked(getSectionSchemes).mockImplementation(async ({ sourceId }) => {
    if (sourceId === '11') await new Promise<void>((done) => late.push(done));
    return { data: { of: sourceId } };
  });
  const said: string[] = [];
  // Keeps just the argument of the injected call, which is the JSON of the answer.
  const viewer = { current: { injectJavaScript: (script: string) => said.push(/\((.*)\)/.exec(script)?.[1] ?? '') } };
  const { result, rerender } = renderHook(
    ({ sourceId }: { sourceId?: string }) => useSectionSchemes(viewer, { integrateId: '6501', sourceId }),
    // Some links to the model don't name a building.
    { initialProps: {} },
  );
  const ask = async () => {
    result.current({ data: '{"action":"getAutoSectionList"}', origin: '', knowsSender: true });
    // A timer runs after the pending promise callbacks, so an answer that isn't held back has been
    // recorded by then.
    await new Promise((done) => setTimeout(done));
  };
  await ask();
  rerender({ sourceId: '11' });
  await ask();
  rerender({ sourceId: '12' });
  await ask();
  for (const arrive of late) arrive();
  await ask();
  // The unknown building gives `of: undefined`, which JSON omits. Building 11 adds nothing, and
  // the last request finds 12 already sent.
  expect(said).toEqual(['{"data":{}}', '{"data":{"of":"12"}}', '{"state":"inline"}']);
});

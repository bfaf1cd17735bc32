/*
 * Checks who receives a confirmed place and how many pages are closed afterwards. Navigation is
 * replaced by mocks, so the parameters and the pop counts can be read from their calls.
 */
import '#/platform/testing/browserStorage';
import { type Navigator, storage } from '#/core/session';
import { choosePlace } from '#/preview/places';
import { confirmPlace } from './confirmPlace';
import type { ElementParams } from './params';

const point = { drawingKdocFileId: 'F1', drawingPositionX: 3 };
const dispatch = jest.fn();
const navigation = { dispatch } as unknown as Navigator;

const confirm = (params: ElementParams) =>
  confirmPlace(
    { navigation, params, pageType: 'PAGE_TYPE_NEW_QUALITY', purpose: 'create' },
    point,
    'relevantBlueprint',
  );

test('whoever asks for a place gets it, and a form outside that opened the page by name too', async () => {
  const pushNext = jest.spyOn(storage, 'pushNext').mockImplementation();
  const outside = jest.fn();
  storage.bimFileChooseCallback = outside;
  const chosen = choosePlace({ on: 'drawing', record: 'quality' });
  // The parameters that choosePlace gave to the mocked pushNext are reused here, since they carry
  // the callback that settles its promise.
  confirm({ ...(pushNext.mock.calls[0]?.[2] as ElementParams), relevantData: { isFromList: true } });
  expect(await chosen).toBe(point);
  expect(outside).not.toHaveBeenCalled();

  confirm({});
  expect(outside).toHaveBeenCalledWith(point, '图纸文件');
  // Coming from a list closes two pages (1 + 1), otherwise only the page itself is closed.
  expect(dispatch.mock.calls.map(([{ payload }]) => payload.count)).toEqual([2, 1]);
});

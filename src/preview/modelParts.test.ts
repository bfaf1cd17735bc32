/*
 * Checks where an integrated model's attributes take their element and file from: the page's
 * message first, then the last tap. The panel is replaced by a spy, so what counts is the place
 * and element handed to it.
 */
import '#/platform/testing/browserStorage';
import { ModelAttributePanel } from './modelPanel';
import { partsOfIntegration } from './modelParts';

test.each([
  ['an element that the page names with its file', { elementId: 'E7', fileId: 'F1' }, {}],
  ['an element whose file the page named when it was tapped', { elementId: 'E7' }, { elementId: 'E7', fileId: 'F1' }],
  ['the element that was tapped last', {}, { elementId: 'E7', fileId: 'F1' }],
])('in an integrated model, attributes are loaded for %s', (_what, part, touched) => {
  const show = jest.spyOn(ModelAttributePanel, 'show').mockImplementation();
  // No project is given here, so the expectation matches just part of the place.
  const file = { type: 'integration', containerId: '501', integrateId: '6501' } as const;
  partsOfIntegration(file, { source: { uri: '' } }).showAttributes(part, touched);
  expect(show).toHaveBeenLastCalledWith(expect.objectContaining({ integrateId: '6501', fileId: 'F1' }), 'E7');
});

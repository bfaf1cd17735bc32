/*
 * Checks that the convert step of the project filter drops chosen stages and segments whose
 * project is no longer chosen, and keeps the others.
 */
import '#/platform/testing/browserStorage';
import { planOptions } from './planOptions';

/**
 * Both projects use the same stage and segment names, so only the ids 1 and 2, or 11 and 21, tell
 * them apart.
 */
const choices = {
  projects: [
    { name: '云栖湖', stages: [{ id: 1, name: '一期', segments: [{ id: 11, name: '一标段' }] }] },
    { name: '滨江', stages: [{ id: 2, name: '一期', segments: [{ id: 21, name: '一标段' }] }] },
  ],
};

test.each([
  ['nothing changes', ['云栖湖'], [1], [11]],
  ['a project is added', ['云栖湖', '滨江'], [1], [11]],
  ['another project is chosen', ['滨江'], [], []],
])('keeps the choices that belong to a chosen project: %s', (_what, projectNames, projectIds, segmentIds) => {
  const { projects } = planOptions();
  const values = { projectNames: ['云栖湖'], projectIds: [1], segmentIds: [11] };
  const pane = { groups: projects.groupsOf({ projectNames }, choices) };
  expect(projects.convert?.(pane, values, choices)).toEqual({ projectNames, projectIds, segmentIds });
});

/*
 * Builds the form for several bills and tenant settings and checks which of the drawing, model and
 * attachment fields it contains.
 */
import '#/platform/testing/browserStorage';
import type { CreateInfo } from '#/bills';
import { storage } from '#/core/session';
import { makeForm } from '#/forms/engine/useForm';
import { quality } from '../settings/quality';
import { qualityFields } from './qualityFields';

const links = ['drawing', 'model', 'attachmentFiles'];

// The second case is the base for the last two: each changes one condition, a stored id or another
// type, and that alone brings the fields back.
test.each<[what: string, bill: Partial<CreateInfo['bill']>, isH5: boolean, offered: string[]]>([
  ['a new problem', {}, false, links],
  ['a new problem of a tenant whose service for them takes no links', {}, true, []],
  ['a stored problem of such a tenant', { id: 9 }, true, links],
  ['a good practice of such a tenant', { inspectionType: 'practice' }, true, links],
])('%s offers only the links and attachments that can be sent', (_what, more, isH5, offered) => {
  // Attachments are allowed for both types, so a missing attachment field cannot come from this
  // setting.
  const attachments = { enable: true, allowTypes: ['inspection', 'practice'] };
  // Has to be saved before the form is made, because `qualityFields` reads the configuration when
  // it is called.
  storage.saveCustomConfig({ qualityConfig: { form: { isH5, attachments } } });
  const info: CreateInfo = {
    bill: { inspectionType: 'inspection', ...more },
    photos: [],
    buildings: [],
    segments: [],
    settingPersons: [],
    constructionCompanies: [],
  };
  const form = makeForm((made) => qualityFields({ feature: quality, info, form: made }, {}));
  expect(links.filter((dataKey) => form.find(dataKey))).toEqual(offered);
});

import '#/platform/testing/browserStorage';
import { Form } from '#/forms/engine';
import type { FixedPoint } from '#/services/fixedPoints';
import { visitFields } from './visitFields';

test('a form restored after an interruption still contains the record from when it was opened', () => {
  const open = (description: string) =>
    new Form(visitFields({ point: {} as FixedPoint, record: { description } }, false));
  const interrupted = open('箱门未锁');
  interrupted.setValue('description', '箱门已锁');
  const back = open('同事写的');
  back.restore(JSON.parse(JSON.stringify(interrupted.toRecord())));
  expect(back.loadData().values).toMatchObject({
    description: '箱门已锁',
    opened: { current: { description: '箱门未锁' } },
  });
});

test('a count that the user has not changed is not recorded as 0', () => {
  const form = new Form(visitFields({ point: { pointTypeName: '电动车巡视' } as FixedPoint, record: {} }, true));
  form.setValue('postNoteNum', 0);
  const { cleanVehicleNum, postNoteNum } = form.loadData().values;
  expect({ cleanVehicleNum, postNoteNum }).toEqual({ cleanVehicleNum: undefined, postNoteNum: 0 });
});

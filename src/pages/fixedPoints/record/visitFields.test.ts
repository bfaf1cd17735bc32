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

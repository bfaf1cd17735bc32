import { insertMentions, receiversOf, toRuns } from './mentions';

const li = { userId: '41', name: '李工' };
const otherLi = { userId: '42', name: '李工' };
const wang = { userId: '51', name: '王监' };

test.each([
  ['a mention between other words', '请 @李工 核对', ['请 ', '[@李工]', ' ', '核对'], ['41', '42']],
  ['one at the end, where the blank is still missing', '核对 @王监', ['核对 @王监'], ['51']],
  ['a longer name that begins alike', '@李工程师 核对', ['@李工程师 ', '核对'], []],
  ['a name that a line break follows', '@李工\n核对', ['@李工\n', '核对'], []],
  ['a name that was not picked', '@赵工 核对', ['@赵工 ', '核对'], []],
  ['one person twice', '@王监 @王监 ', ['[@王监]', ' ', '[@王监]', ' '], ['51']],
])('%s', (_what, text, shown, receivers) => {
  const known = [li, otherLi, wang];
  expect(toRuns(text, known).map((run) => (run.isMention ? `[${run.text}]` : run.text))).toEqual(shown);
  expect(receiversOf(text, known)).toEqual(receivers);
});

test('mentions are inserted at the caret and never push out existing text', () => {
  expect(insertMentions('请核对', 1, [li, wang])).toEqual({ text: '请@李工 @王监 核对', caret: 9 });
  expect(insertMentions('请@核对', 2, [li])).toEqual({ text: '请@李工 核对', caret: 5 });
  const full = 'x'.repeat(252);
  expect(
    insertMentions(full, 252, [
      { userId: 1, name: '欧阳工' },
      { userId: 2, name: '王' },
    ]),
  ).toEqual({
    text: `${full}@王 `,
    caret: 255,
  });
});

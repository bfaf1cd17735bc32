import '#/platform/testing/browserStorage';
import { lookOf, withNavInfo } from './headerInfo';

test('a header accepts any data from a web page, and keeps what the page does not mention', () => {
  const before = withNavInfo({ titleFix: '日报' }, { rightBars: [{ title: '保存' }], tintColor: '#fff' });
  const odd = { titleBar: null, leftBars: 'x', rightBars: [null, { title: '提交' }] };
  expect(withNavInfo(before, odd)).toEqual({
    titleFix: '日报',
    tintColor: '#fff',
    titleBar: undefined,
    leftBars: null,
    rightBars: [{ title: '提交' }],
  });
  expect(withNavInfo(before, { title: 7 })).toMatchObject({ titleFix: '7', rightBars: [{ title: '保存' }] });
});

test.each([
  [{ barColor: '#fff' }, '#333333'],
  [{ barColor: 'white', tintColor: 'red' }, 'red'],
  [{ barColor: '#222222' }, '#ffffff'],
  [{ barColor: '#222', options: { headerStyle: { backgroundColor: 'ivory' } } }, '#333333'],
  [{ barColor: 'no colour' }, undefined],
])('the text on the header of %j is readable', (info, tint) => {
  expect(lookOf(info).tintColor).toBe(tint);
});

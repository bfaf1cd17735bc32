/*
 * Feeds raw reply texts to `checkReceipt` once per proof and compares the proofs that hold with
 * those listed, then gives parsed replies to `checkAnswer` and compares the reason it throws. The
 * first table covers changes, the second reads.
 */
import { checkAnswer, checkReceipt, type Proof } from './receipt';

const stored = '{"id":9001,"code":"ZLJC-20270101-001"}';
const all: Proof[] = ['id', 'answer', 'success'];

test.each<[text: string, proofs: Proof[]]>([
  [stored, all],
  [`{"code":"0","message":"","data":${stored}}`, all],
  [`[${stored}]`, all],
  ['8009', all],
  ['{"code":"0","data":["c1"]}', all],
  ['{"inspectionFormIsClosed":0}', ['inspectionFormIsClosed', 'answer', 'success']],
  ['{"code":"200"}', ['answer', 'success']],
  ['{"code":"success"}', ['answer', 'success']],
  ['{}', ['answer', 'success']],
  ['true', ['answer', 'success']],
  ['"ok"', ['answer', 'success']],
  ['ok', ['success']],
  ['', ['success']],
  ['null', ['success']],
  ['false', []],
  ['{"code":"500"}', []],
  ['{"code":"500","data":{"id":7}}', []],
  ['{"code":"AUTH-7","data":null}', []],
  ['{"success":false}', []],
  ['{"status":500,"error":"Internal Server Error"}', []],
  ['{"id":90', []],
  ['<html>请登录网络</html>', []],
])('%s proves %j', (text, proofs) => {
  // Turns the throw of `checkReceipt` into a boolean, so that one text can be tried with several
  // proofs.
  const holds = (proof: Proof) => {
    try {
      checkReceipt(text, proof);
      return true;
    } catch {
      return false;
    }
  };
  // The filter keeps the order of this list, so a row must name its proofs in the same order. For
  // 8009 the number itself is the id, so three of the four hold.
  expect((['id', 'inspectionFormIsClosed', 'answer', 'success'] as const).filter(holds)).toEqual(proofs);
});

test.each([
  ['{"code":"500","message":"服务器忙"}', '服务器忙'],
  ['{"success":false}', '加载失败'],
  ['{"status":503,"error":"Service Unavailable","path":"/a"}', '加载失败'],
  ['{"code":"500","data":{"id":7}}', undefined],
  ['{"code":"P1","name":"滨江花园一期","status":"500"}', undefined],
  ['{"code":"JC-001"}', undefined],
  ['{"code":"0","message":"","data":null}', undefined],
  ['{}', undefined],
  ['[]', undefined],
  ['null', undefined],
])('a reply %s to a read has the error: %s', (text, reason) => {
  // Rows without a reason must pass, even where a record has a `code` or `status` that looks like
  // a failure.
  const check = () => checkAnswer(JSON.parse(text), text);
  if (reason) expect(check).toThrow(reason);
  else expect(check).not.toThrow();
});

import { checkReceipt, type Proof } from './receipt';

const stored = '{"id":9001,"code":"ZLJC-20270101-001"}';

test.each<[text: string, proofs: Proof[]]>([
  [stored, ['id', 'answer', 'success']],
  [`{"code":"0","message":"","data":${stored}}`, ['id', 'answer', 'success']],
  ['{"code":"200"}', ['answer', 'success']],
  ['{}', ['answer', 'success']],
  ['true', ['answer', 'success']],
  ['', ['success']],
  ['null', ['success']],
  ['false', []],
  ['{"code":"500"}', []],
  ['{"code":"AUTH-7","data":null}', []],
  ['{"success":false}', []],
  ['{"status":500,"error":"Internal Server Error"}', []],
  ['{"id":90', []],
  ['<html>请登录网络</html>', []],
])('%s proves %j', (text, proofs) => {
  const holds = (proof: Proof) => {
    try {
      checkReceipt(text, proof);
      return true;
    } catch {
      return false;
    }
  };
  expect((['id', 'answer', 'success'] as const).filter(holds)).toEqual(proofs);
});

import { steer } from '../../../server/testHelpers';
import { readServed } from '../device/packages';
import { person, phone } from '../person';
import { shownAddress } from './handbook';

const server = steer(process.env[`${phone.platform}_SERVER`] ?? '');

const openDrawings = async (entry: string) => {
  await person.press('离线设置');
  await person.press(entry);
  await person.reads('V1.0(封版)');
  await person.press('查看文档');
};

/** The system ends the client while a drawing is being downloaded. The drawing still arrives, and opens offline. */
export const modelPackages = async () => {
  await server.fail('/lib/bimlib/index.html', { status: 200, body: 'the page', always: true });
  await server.delay('/packages/:code/:name', 5000);
  await openDrawings('缓存图纸');
  await person.choose('一层平面图.dwg');
  await person.press('缓存');
  await person.reads('| |');
  person.close();

  await person.reopen();
  await person.sees('滨江花园一期');
  await openDrawings('已缓存图纸');
  await person.reads('已缓存');
  phone.setNetwork(false);
  await person.press(/^一层平面图.dwg/);
  const address = await shownAddress();
  expect(await readServed(address)).toBe('"the page"');
  expect(await readServed(address.replace('index.html', 'drawing.svg'))).toMatch(/^<svg/);
  phone.setNetwork(true);
  await server.clearFaults();
  for (let pages = 0; pages < 4; pages++) await person.goBack();
};

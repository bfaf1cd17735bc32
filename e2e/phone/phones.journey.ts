// The phone clients from their real entry on, over stand-ins for native packages only (device/).
// To add a feature's path write it as in paths/quality.ts, from the home page and back to it, and name it below.
// Later paths meet what earlier ones have left on the phone, so one alone may fail.
import { dashboards } from './paths/dashboards';
import { documents } from './paths/documents';
import { fixedPoints } from './paths/fixedPoints';
import { handbook } from './paths/handbook';
import { interruptedForm } from './paths/interruptedForm';
import { lostPhoto } from './paths/lostPhoto';
import { markups } from './paths/markups';
import { measurement } from './paths/measurement';
import { meeting } from './paths/meetings';
import { modelPackages } from './paths/modelPackages';
import { models } from './paths/models';
import { newHome } from './paths/newHome';
import { notification } from './paths/notification';
import { offlineBill } from './paths/offlineBill';
import { offlineDay } from './paths/offlineDay';
import { offlineVisit } from './paths/offlineVisit';
import { patrol } from './paths/patrols';
import { progress } from './paths/progress';
import { projectSetup } from './paths/projectSetup';
import { quality } from './paths/quality';
import { siteRecords } from './paths/siteRecords';
import { statistics } from './paths/statistics';
import { webModule } from './paths/webModule';
import { person, phone, seen } from './person';

const paths = {
  documents,
  fixedPoints,
  handbook,
  markups,
  measurement,
  meeting,
  models,
  modelPackages,
  patrol,
  progress,
  quality,
  statistics,
  siteRecords,
  offlineBill,
  offlineDay,
  offlineVisit,
  interruptedForm,
  lostPhoto,
  notification,
  webModule,
};

afterAll(person.close);

test('a user logs in', () =>
  seen(async () => {
    await person.open();
    await person.logIn('zhangjian');
  }));

test.each(Object.entries(paths))('%s', (_name, path) => seen(path));

test('the client opens where the user left it, and forgets him when he logs out', () =>
  seen(async () => {
    person.close();
    await person.reopen();
    await person.sees('滨江花园一期');
    await person.logOut();
  }));

test('the next person on the phone finds the home of his own tenant', () => seen(newHome));

test('the management of an enterprise follows its projects', () => seen(dashboards));

test('a project gets a picture of its own', () => seen(projectSetup));

test('whoever has logged out gets in again where there is no network', () =>
  seen(async () => {
    phone.setNetwork(false);
    await person.logIn('chenxi', '云杉里');
    person.expects(/暂无网络/);
  }));

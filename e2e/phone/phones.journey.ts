// Runs the phone clients from their real entry point, with stand-ins only for native packages (device/). To add a path
// for a feature, write it like paths/quality.ts, from the home page and back to it, and list it below. Later paths use
// what earlier ones have left on the phone, so a path may fail if it runs alone.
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

test('the client opens where the user left it, and forgets the user after a logout', () =>
  seen(async () => {
    person.close();
    await person.reopen();
    await person.sees('滨江花园一期');
    await person.logOut();
  }));

test('the next user of the phone sees the home page of their own tenant', () => seen(newHome));

test('the management of an enterprise follows its projects', () => seen(dashboards));

test('a project gets a new picture', () => seen(projectSetup));

test('a user who has logged out can log in again offline', () =>
  seen(async () => {
    phone.setNetwork(false);
    await person.logIn('chenxi', '云杉里');
    person.expects(/暂无网络/);
  }));

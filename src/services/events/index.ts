/*
 * Decides when usage events are sent, fills them from the stored session and sends them without
 * making the caller wait. `loginIo` comes first: it stores a session id for each server, which
 * later events carry as `sid`. Keep-alives go to the API server alone, while an opened module is
 * also reported to the event server if that has another address. The flag `storage.didLogin` links
 * a login to the next enterprise keep-alive, which then reports the accepted privacy policy once.
 */
import { EditionConfig } from '#/core/edition';
import { BASE_CONFIG, BASE_IO_URL, BASE_URL } from '#/core/env';
import type { Id } from '#/core/ids';
import { storage } from '#/core/session';
import { reachesServer } from '#/transport/network/connection';
import type { KeepAlive, UsageEventRecord, UsageSessionRequest } from './api';
import * as api from './api';

export * from './api';

/** The fields of a menu entry that describe its module. */
interface OpenedModule {
  name?: string;
  moduleCode?: string;
  productCode?: string;
  productName?: string;
}

/**
 * Must belong to the same server as the address passed beside it, because the session id is looked
 * up by that address.
 */
type SendEvent = (record: Partial<UsageEventRecord>) => Promise<unknown>;
type Level = 'ENTERPRISE' | 'PROJECT';

/** Usage events never delay the client. Their errors are only logged. */
const report = (label: string, sent: Promise<unknown>): void => {
  // Handling both outcomes here keeps a failed request from becoming an unhandled rejection.
  sent.then(
    () => console.log(`${label}-success`),
    (error: unknown) => console.log(`${label}-err`, String(error)),
  );
};

const isOffline = () => !reachesServer();

const keepAliveProps = (): KeepAlive => {
  const user = storage.loadUserInfo();
  return {
    accessMode: 'mobile',
    loginName: user?.username,
    tenantId: Number(storage.getTenantId()),
    userId: Number(storage.getMemberId()),
    userName: user?.name,
  };
};

const eventRecord = (server: string, event: string, props: Record<string, unknown>): Partial<UsageEventRecord> => {
  // If the stored data cannot be read, the record is empty and the caller gets no error.
  try {
    const tenantId = storage.getTenantId();
    // The session id is an empty string until `openSession` has saved one for this server. The
    // caller's `props` come last, so they replace defaults of the same name.
    return {
      sid: storage.getIOSessionId(server) ?? '',
      event,
      time: Date.now(),
      props: {
        type: 'normal',
        actionCode: 'module_load',
        actionName: '模块加载',
        tenantId: tenantId ? String(tenantId) : undefined,
        tenantName: storage.getTenantName(),
        plat: 'MOBILE_SYSTEM',
        user: { qrnAccountId: String(storage.loadUserInfo()?.accountInfo?.qrnAccountId ?? '') },
        platform: 'MOBILE',
        environment: BASE_CONFIG.IO_ENVIRONMENT_NAME,
        href: '',
        ...props,
      },
    };
  } catch (error) {
    console.log('eventsIO err', String(error));
    return {};
  }
};

/**
 * This export takes precedence over the function of the same name in `./api`, as does `loginIo`
 * below. The originals are reached through `api.`.
 */
export const eventsIO = async (
  sendEvent: SendEvent,
  server: string,
  event: string,
  level: Level,
  moduleName: string,
  detail: string,
  moduleCode: string | null = null,
  productCode: string | null = null,
  productName: string | null = null,
  projectId: Id | null = null,
  projectName: string | null = null,
): Promise<void> => {
  // A skipped event resolves like a sent one, so the callers here check the connection themselves
  // before `report` can log a success.
  if (isOffline()) return;
  // A project id of '2001' is sent as 2001, while a missing one stays null and does not become 0.
  await sendEvent(
    eventRecord(server, event, {
      projectId: projectId ? Number(projectId) : null,
      projectName,
      level,
      moduleName,
      detail,
      moduleCode,
      productCode,
      productName,
    }),
  );
};

/** Reports that the user has accepted the privacy policy, if the edition wants it. */
export const eventsIOLogin = (): void => {
  if (isOffline() || !EditionConfig.privateEvent()) return;
  report(
    'eventsIOLogin',
    eventsIO(
      api.localEventsIO,
      BASE_URL,
      '登录，已勾选隐私政策',
      'PROJECT',
      '登录',
      '隐私政策版本号：V20220819',
      null,
      null,
      null,
      storage.loadProject(),
      '',
    ),
  );
};

export const eventsAppUseProjectAll = (): void => {
  if (isOffline()) return;
  report('日活埋点-企业级', api.eventsAppUse(keepAliveProps()));
  if (storage.didLogin) {
    // Cleared before the report, so that the next call does not repeat it. It is cleared even if
    // the edition wants no report.
    storage.didLogin = false;
    eventsIOLogin();
  }
};

export const eventsAppUseProject = ({ projectId }: { projectId?: Id | null }): void => {
  // `Number('MOBILE')` is NaN, which fails this comparison just as 0 and a missing id do.
  if (isOffline() || !(Number(projectId) > 0)) return;
  report('日活埋点-项目', api.eventsAppUse({ projectId: Number(projectId), ...keepAliveProps() }));
};

export const eventsAppUnUseProjectAll = eventsAppUseProjectAll;
export const eventsAppUnUseProject = eventsAppUseProject;

/** Older callers name the enterprise level "enterprise". */
export const eventsAppLogout = ({ projectId }: { projectId?: Id | null }): void => {
  const isEnterprise = projectId === 'enterprise' || projectId === storage.enterprise;
  // An id of '0' means that nothing has been chosen yet, so not even the enterprise keep-alive is
  // sent.
  if (!isEnterprise && !(Number(projectId) > 0)) return;
  eventsAppUseProjectAll();
  // Sends a second keep-alive for a project such as 2001, and nothing for 'enterprise', which is
  // not a number. The requests are only started here, so `endSession` pauses before it logs out.
  eventsAppUseProject({ projectId });
};

const moduleOpened = (level: Level, item: OpenedModule | null | undefined): void => {
  if (!item || isOffline()) return;
  const isProject = level === 'PROJECT';
  const name = item.name ?? '';
  // For a project module named 质量检查 this gives 点击-项目级-质量检查. The same text is also sent as the
  // detail.
  const event = `点击-${isProject ? '项目级' : '企业级'}-${name}`;
  const sendTo = (server: string, sendEvent: SendEvent) =>
    report(
      `eventsIO ${level} ${name}`,
      eventsIO(
        sendEvent,
        server,
        event,
        level,
        name,
        event,
        item.moduleCode,
        item.productCode,
        item.productName,
        isProject ? storage.loadProject() : null,
        isProject ? storage.loadCurrentProjectName() : null,
      ),
    );
  sendTo(BASE_URL, api.localEventsIO);
  // With equal addresses a second sending would count the same click twice.
  if (BASE_IO_URL !== BASE_URL) sendTo(BASE_IO_URL, api.eventsIO);
};

export const eventsIOEnterprise = (item?: OpenedModule | null): void => moduleOpened('ENTERPRISE', item);
export const eventsIOProject = (item?: OpenedModule | null): void => moduleOpened('PROJECT', item);

const openSession = async (server: string, request: Promise<{ data: { id: string } } | undefined>) => {
  // The request is already running when it is passed in. A reply without an id leaves the stored
  // session as it was.
  const id = (await request)?.data?.id;
  if (!id) return;
  storage.saveIOSessionId(server, id);
  // Only the API server's session goes on to the keep-alive, so two servers do not cause two.
  if (server !== BASE_URL) return;
  // Must run before the flag is set, or this keep-alive would use it up and report the login at
  // once.
  eventsAppUseProjectAll();
  // The next keep-alive comes from the home page and then also reports the login.
  storage.didLogin = true;
};

/** Opens the session for later usage events. */
export const loginIo = (body: UsageSessionRequest): void => {
  if (isOffline()) return;
  report('loginIo', openSession(BASE_URL, api.localLoginIo(body)));
  // The two sessions are opened independently, so a failure at one server does not stop the other.
  if (BASE_IO_URL !== BASE_URL) report('loginIo', openSession(BASE_IO_URL, api.loginIo(body)));
};

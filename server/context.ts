import type { IncomingHttpHeaders } from 'node:http';
import { type Account, accounts, type Member } from './data/accounts';
import { holdsRight } from './data/features';
import { firms, isActiveIn, roleIn } from './data/firms';
import { type Project, projects } from './data/projects';
import { Refusal } from './refusal';
import { tokenOf } from './session';
import type { State } from './state';

export interface Request {
  method: string;
  path: string;
  query: URLSearchParams;
  headers: IncomingHttpHeaders;
  body: Buffer;
  /** Scheme and host with which the client has reached this server. Addresses of files start with it. */
  origin: string;
}

/** A request and its user, with the functions that handlers need. */
export class Context {
  token: string;
  /** The ids created by this request. */
  readonly newIds: number[] = [];
  private earlierIds: number[] = [];

  constructor(
    readonly request: Request,
    readonly params: Record<string, string>,
    readonly state: State,
  ) {
    this.token = tokenOf(request.headers);
  }

  /** Creates the id for a new record. A corrected form gets the same id again, so records must be saved by id. */
  newId() {
    const id = this.earlierIds[this.newIds.length] ?? this.state.newId();
    this.newIds.push(id);
    return id;
  }

  reuseIds(ids: number[]) {
    this.earlierIds = ids;
  }

  param(name: string) {
    return this.params[name] ?? '';
  }

  query(name: string) {
    return this.request.query.get(name) ?? '';
  }

  /** The JSON in the request's body. Throws if one of the required members is missing or empty. */
  body<T extends object>(...required: (keyof T & string)[]): T {
    let body: T;
    try {
      body = JSON.parse(this.request.body.toString('utf8')) as T;
    } catch {
      throw new Refusal(400, '请求内容不是有效的JSON');
    }
    for (const name of required) {
      const value = body?.[name];
      if (value === undefined || value === null || value === '') throw new Refusal(400, `缺少必填字段：${name}`);
    }
    return body;
  }

  get user(): Account {
    const username = this.state.userOf(this.token);
    const account = this.state.of(accounts).find((one) => one.username === username);
    if (!account) throw new Refusal(401, '登录已失效，请重新登录');
    return account;
  }

  /** The tenant of the request. "0" is the platform above all tenants. */
  get tenantId(): string {
    const named = this.request.headers['x-pelto-tenant'];
    if (typeof named === 'string' && named) return named;
    const [only, ...more] = this.user.members;
    if (!only || more.length) throw new Refusal(400, '缺少租户');
    return only.tenantId;
  }

  private get membership() {
    const { tenantId } = this;
    const found = this.user.members.find((one) => one.tenantId === tenantId);
    if (!found) throw new Refusal(403, '您不是该租户的成员');
    return found;
  }

  get member(): Member {
    const { membership } = this;
    const projectId = this.param('projectId') || this.query('deptId');
    return { ...membership, role: membership.role ?? roleIn(this.state.of(firms), membership.id, projectId) };
  }

  /**
   * Managers and the demo's own people may open all projects of their tenant. Others may open those in which they take
   * part.
   */
  mayEnter(projectId: string): boolean {
    const { id, role } = this.member;
    return role === 'manager' || (isActiveIn(this.state.of(firms), id, projectId) ?? !!this.membership.role);
  }

  /** A project of the request's tenant. Throws if the member may not open it. */
  project(id: string): Project {
    const { tenantId } = this.member;
    const project = this.state.of(projects).find((one) => one.id === id && one.tenantId === tenantId);
    if (!project || !this.mayEnter(id)) throw new Refusal(403, '您没有该项目的权限');
    return project;
  }

  /** The records of the project in the address. */
  ofProject<T extends { projectId: string }>(create: (startedAt: number) => T[]): T[] {
    return this.state.of(create).filter((one) => one.projectId === this.param('projectId'));
  }

  /**
   * Throws unless the member has one of the rights on the target, for example `mustHold('Quality_Check',
   * 'ModifySelf')`.
   */
  mustHold(target: string, ...rights: string[]) {
    if (!holdsRight(this.member.role, target, rights)) throw new Refusal(403, '您没有操作权限');
  }

  /** Throws unless the member is a manager. Used for the master data of projects and tenants. */
  mustManage() {
    if (this.member.role !== 'manager') throw new Refusal(403, '您没有操作权限');
  }

  /** Throws if the user is not logged in or is no member of the given tenant. */
  checkUser() {
    const { user } = this;
    const named = this.request.headers['x-pelto-tenant'];
    if (!named || named === '0' || user.members.some((one) => one.tenantId === named)) return;
    throw new Refusal(403, '您不是该租户的成员');
  }

  /** Throws if the user is no member of the request's tenant, or may not open the project in the address. */
  checkMember() {
    if (this.member && this.params.projectId) this.project(this.params.projectId);
  }
}

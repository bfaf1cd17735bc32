import { storage } from '#/core/session';
import * as askServer from './askServer';
import * as availability from './availability';
import * as companyPatrol from './companyPatrol';
import * as documents from './documents';
import { externalEnterpriseRows, externalRows } from './externalRights';
import * as fixPointPatrol from './fixPointPatrol';
import * as inspectionForms from './inspectionForms';
import * as planApproval from './planApproval';
import { enterpriseRows, projectRows } from './rows';
import * as siteRecords from './siteRecords';
import { toPredicates } from './toPredicates';

/** The user's rights in each feature. Unless stated otherwise, they are read from the rights already loaded. */
export const predicates = {
  ...toPredicates({ ...projectRows, ...externalRows }),
  ...toPredicates({ ...enterpriseRows, ...externalEnterpriseRows }, storage.enterprise),
  ...availability,
  ...documents,
  ...inspectionForms,
  ...fixPointPatrol,
  ...companyPatrol,
  ...planApproval,
  ...siteRecords,
  ...askServer,
};

/*
 * Maps names to the page and views of the forms, each behind a dynamic import so that registering
 * them loads none of their code. The field views share one module, while each record view has its
 * own. Both helpers hand `lazyPage` the named export as `default`, the shape that a page module
 * with a default export has by itself.
 */
import { type AnyComponent, type FeatureRegistry, lazyPage } from '#/core/registry';

/**
 * Only a type, so it is erased and doesn't pull the field views into this module.
 */
type FieldViewName = keyof typeof import('./fieldViews')['fieldViews'];

const field = (name: FieldViewName) =>
  lazyPage(async () => ({ default: (await import('./fieldViews')).fieldViews[name] }));

/**
 * The type rejects a name that `fieldViews` lacks but doesn't notice one left out: a new field
 * view must be listed here too, or `forms` won't offer it.
 */
const fieldNames: FieldViewName[] = [
  'BaseDataDetailView',
  'BuildingAndFloorSelectView',
  'BuildingAndFloorSelectViewNew',
  'BuildingSelectView',
  'CompanySelectView',
  'CompanySelectViewAll',
  'DataDictionarySelectView',
  'DeleteActionView',
  'FlowSelectListView',
  'ImagesSelectView',
  'InspectionTypeView',
  'ListDataSelectView',
  'LocationSelectView',
  'NewSelectView',
  'ProjectSelectView',
  'QRNSelectView',
  'QualityCheckPointView',
  'RectificationDateView',
  'RectificationView',
  'ResponsibleUserSelectView',
  'SafetyDefectSelectView',
  'SecurityTypeSelectView',
  'SegmentSelectView',
  'SelectInspectionTypeView',
  'SelectNotifyUserView',
  'SelectOrgUsersView',
  'SelectOrgsView',
  'SelectReviewersView',
  'SiteExtSelectView',
  'StandardDataSelectView',
  'SubmitActionView',
  'SupporterSelectView',
  'TextareaView',
  'TitleView',
  'TreeSelectView',
  'VideosSelectView',
];

/**
 * `Name` ties the string to an export of the loaded module, so renaming one without the other
 * fails the type check.
 */
const part = <Name extends string>(name: Name, load: () => Promise<Record<Name, AnyComponent>>) =>
  lazyPage(async () => ({ default: (await load())[name] }));

/** Every view that the server's forms and menus may name. */
export const forms: FeatureRegistry = {
  pages: { CheckListPage: lazyPage(() => import('./texts/CheckListPage')) },
  views: {
    ...Object.fromEntries(fieldNames.map((name) => [name, field(name)])),
    DataListContainerView: part('DataListContainerView', () => import('./records/DataListContainerView')),
    FormEntryView: part('FormEntryView', () => import('./records/FormEntryView')),
    GroupDataListView: part('GroupDataListView', () => import('./records/GroupDataListView')),
    GroupListCellView: part('GroupListCellView', () => import('./records/GroupListCellView')),
  },
  reducers: {},
};

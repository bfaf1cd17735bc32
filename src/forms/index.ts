/*
 * Registers the form feature: its page, and a lazy component for each view that a configuration
 * may name. Importing this module loads neither the page nor the views, since both stand behind
 * dynamic imports. The names are listed by hand but checked against the table in fieldViews, so
 * the two have to be changed together.
 */
import { type FeatureRegistry, type LazyComponent, lazyPage, lazyParts } from '#/core/registry';

/**
 * The import in this type is erased, so it doesn't load the views. A view that is added to
 * fieldViews but not to the record below is a type error, and so is a name that fieldViews lacks.
 */
type FieldViewName = keyof typeof import('./fieldViews')['fieldViews'];

/**
 * The lazy fields share this loader. Evaluating the imported module also fills fieldViewSlot, and
 * that happens once, however many fields ask for it.
 */
const field = lazyParts(async () => (await import('./fieldViews')).fieldViews);

/** The field for places is registered with the features' shared pages. */
const fields: Record<Exclude<FieldViewName, 'SiteSelectView'>, LazyComponent> = {
  BaseDataDetailView: field('BaseDataDetailView'),
  BuildingAndFloorSelectView: field('BuildingAndFloorSelectView'),
  BuildingAndFloorSelectViewNew: field('BuildingAndFloorSelectViewNew'),
  BuildingSelectView: field('BuildingSelectView'),
  CompanySelectView: field('CompanySelectView'),
  CompanySelectViewAll: field('CompanySelectViewAll'),
  DataDictionarySelectView: field('DataDictionarySelectView'),
  DeleteActionView: field('DeleteActionView'),
  FlowSelectListView: field('FlowSelectListView'),
  ImagesSelectView: field('ImagesSelectView'),
  InspectionTypeView: field('InspectionTypeView'),
  ListDataSelectView: field('ListDataSelectView'),
  LocationSelectView: field('LocationSelectView'),
  NewSelectView: field('NewSelectView'),
  ProjectSelectView: field('ProjectSelectView'),
  QRNSelectView: field('QRNSelectView'),
  QualityCheckPointView: field('QualityCheckPointView'),
  RectificationDateView: field('RectificationDateView'),
  RectificationView: field('RectificationView'),
  ResponsibleUserSelectView: field('ResponsibleUserSelectView'),
  SafetyDefectSelectView: field('SafetyDefectSelectView'),
  SecurityTypeSelectView: field('SecurityTypeSelectView'),
  SegmentSelectView: field('SegmentSelectView'),
  SelectInspectionTypeView: field('SelectInspectionTypeView'),
  SelectNotifyUserView: field('SelectNotifyUserView'),
  SelectOrgUsersView: field('SelectOrgUsersView'),
  SelectOrgsView: field('SelectOrgsView'),
  SelectReviewersView: field('SelectReviewersView'),
  SiteExtSelectView: field('SiteExtSelectView'),
  StandardDataSelectView: field('StandardDataSelectView'),
  SubmitActionView: field('SubmitActionView'),
  SupporterSelectView: field('SupporterSelectView'),
  TextareaView: field('TextareaView'),
  TitleView: field('TitleView'),
  TreeSelectView: field('TreeSelectView'),
  VideosSelectView: field('VideosSelectView'),
};

/** All field views that a configuration of the server may name. */
export const forms = {
  pages: { CheckListPage: lazyPage(() => import('./texts/CheckListPage')) },
  views: fields,
  reducers: {},
} satisfies FeatureRegistry;

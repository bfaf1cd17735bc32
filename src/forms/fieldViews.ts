/*
 * Builds the table from the names that a field's type may hold to the components that draw them,
 * and stores it in fieldViewSlot as a side effect of being imported. Code in the engine can so
 * look up a view through the slot without importing the components itself. The spread of choices
 * adds the exports of that module under their own names, so renaming an export there also changes
 * a name that a field may use.
 */
import { TreeSelectView } from '#/choosers/trees/TreeSelectView';
import { QualityCheckPointView } from './checks/QualityCheckPointView';
import { SafetyDefectSelectView } from './checks/SafetyDefectSelectView';
import { BuildingSelectView } from './choices/BuildingSelectView';
import * as choices from './choices/choiceViews';
import { BuildingAndFloorSelectViewNew, SiteExtSelectView } from './choices/pageRows';
import { SiteField } from './choices/SiteField';
import { BuildingAndFloorSelectView, InspectionTypeView } from './choices/treeRows';
import { SelectOrgsView } from './choices/unitRows';
import { RectificationDateView } from './deadline/RectificationDateView';
import { RectificationView } from './deadline/variants';
import { fieldViewSlot } from './engine/viewSlot';
import { ImagesSelectView, VideosSelectView } from './media/mediaFields';
import { SelectNotifyUserView, SelectOrgUsersView, SelectReviewersView } from './persons/personViews';
import { BaseDataDetailView } from './rows/BaseDataDetailView';
import { DeleteActionView, QRNSelectView, SubmitActionView, TitleView } from './rows/simpleViews';
import { ListDataSelectView, StandardDataSelectView } from './texts/phraseRows';
import { TextareaView } from './texts/TextareaView';

/** The views that a field's `type` may name. */
export const fieldViews = {
  BuildingAndFloorSelectViewNew,
  BuildingAndFloorSelectView,
  InspectionTypeView,
  TitleView,
  ...choices,
  BuildingSelectView,
  SelectNotifyUserView,
  RectificationView,
  TextareaView,
  ImagesSelectView,
  VideosSelectView,
  SafetyDefectSelectView,
  SubmitActionView,
  DeleteActionView,
  QualityCheckPointView,
  BaseDataDetailView,
  QRNSelectView,
  SelectReviewersView,
  TreeSelectView,
  SelectOrgUsersView,
  StandardDataSelectView,
  ListDataSelectView,
  RectificationDateView,
  SiteExtSelectView,
  SelectOrgsView,
  /** Registered under this name by the features' shared pages. */
  SiteSelectView: SiteField,
};

// Until this module has been evaluated, the slot holds an empty table. The object is replaced and
// not filled, so read fieldViewSlot.views at the time of use and don't keep a reference to it.
fieldViewSlot.views = fieldViews;

/*
 * Returns a list of field descriptions in the order in which they are to appear. Each convert
 * turns a picker's value into named properties, and later fields read those properties to decide
 * whether they are visible and which props they get. The chain runs from segment to building to
 * check point, so a property name used there has to be changed in all places together. Each call
 * builds new objects and reads the current project and date again.
 */
import { PSK_STD_DATA } from '#/core/constants';
import { dayFromToday } from '#/core/days';
import { storage } from '#/core/session';
import type { Field, FieldProps } from '#/forms/engine';
import { viewField } from '#/forms/viewField';

const { QUALITY } = PSK_STD_DATA;

/**
 * Makes a converter that stores the value unchanged under the given key: keep('files')(list) gives
 * { files: list }.
 */
const keep = (dataKey: string) => (value: unknown) => ({ [dataKey]: value });
/**
 * The given props are spread last, so they can override the three defaults. With only a title, the
 * field is required, has a star and is updated by force.
 */
const named = (props: FieldProps) => ({ required: true, showStar: true, forceUpdate: true, ...props });

/** The configuration of a form, as the server sends it, with every type of field. */
export const allFields = (): Field[] => [
  viewField('ImagesSelectView', {
    dataKey: 'files',
    props: named({ title: '现场照片', maxSelectedCount: 9 }),
    convert: keep('files'),
  }),
  viewField('VideosSelectView', { dataKey: 'videos', props: { title: '视频' }, convert: keep('videos') }),
  viewField('TitleView', { dataKey: 'where', props: { title: '位置' } }),
  viewField('SegmentSelectView', {
    dataKey: 'segment',
    props: named({ title: '标段' }),
    // Renames id and name to the properties that are submitted. The building field below depends
    // on segmentId.
    convert: ({ id, name }) => ({ segmentId: id, segmentName: name }),
  }),
  viewField('BuildingSelectView', {
    dataKey: 'building',
    props: named({ title: '单体' }),
    // The building stays hidden until a segment with a truthy id has been converted.
    checkVisible: ({ segmentId }) => Boolean(segmentId),
    // Returns new props rather than changing the configured ones. The chosen segment is passed on
    // under segmentId, not under id as the segment picker delivers it.
    convertProps: ({ props }, { segmentId }) => ({ ...props, selectedSegment: { segmentId } }),
    // The business type is kept beside the id and name because the check point field needs it as
    // well.
    convert: ({ id, name, businessTypeId }) => ({ buildingId: id, buildingName: name, businessTypeId }),
  }),
  viewField('LocationSelectView', { dataKey: 'location', props: { title: '区域' }, convert: keep('location') }),
  viewField('SiteExtSelectView', { dataKey: 'siteExt', props: { title: '其他部位' }, convert: keep('siteExt') }),
  viewField('BuildingAndFloorSelectView', { dataKey: 'floor', props: { title: '楼层' }, convert: keep('floor') }),
  viewField('BuildingAndFloorSelectViewNew', {
    dataKey: 'floorNew',
    props: { title: '楼栋楼层', inspectionTypeId: 1 },
    convert: keep('floorNew'),
  }),
  { dataKey: '', type: 'View', props: { style: { height: 10 } } },
  viewField('QualityCheckPointView', {
    dataKey: 'checkpoint',
    props: named({ title: '检查项' }),
    // The second link of the chain: without a building there are no check points to choose. As a
    // building in turn needs a segment, this field is the last of the three to appear.
    checkVisible: ({ buildingId }) => Boolean(buildingId),
    // Merges the two values of the building into the picker's props, after the configured ones, so
    // that they win over entries of the same name.
    convertProps: ({ props }, { buildingId, businessTypeId }) => ({ ...props, buildingId, businessTypeId }),
    convert: ({ id, name }) => ({ qualityCheckpointId: id, qualityCheckpointName: name }),
    // The key follows the building: building 7 gives "7", and no building gives an empty string.
    // Using ?? rather than || keeps an id of 0 as "0".
    keyEx: ({ buildingId }) => String(buildingId ?? ''),
  }),
  viewField('SafetyDefectSelectView', {
    dataKey: 'defect',
    props: { title: '隐患信息', subProps: { showStar: false } },
    // The type may be missing, which leaves its code undefined, while the selected items are
    // passed on as they are. The value itself has to be an object, since it is destructured.
    convert: ({ typeData, selectedList }) => ({
      lurkingPerilTypeCode: typeData?.code,
      lurkingPerilItems: selectedList,
    }),
  }),
  viewField('StandardDataSelectView', {
    dataKey: 'phrases',
    props: { title: '问题描述', arrowText: '常用描述', dataSubKey: QUALITY.DESCRIPTION, subKey: QUALITY.DESCRIPTIONS },
  }),
  viewField('TextareaView', {
    dataKey: 'description',
    props: named({ title: '问题描述', dataSubKey: QUALITY.DESCRIPTIONS }),
    convert: keep('description'),
  }),
  viewField('ListDataSelectView', { dataKey: 'list', props: { title: '列表选择', dataSubKey: 'trial.list' } }),
  viewField('RectificationDateView', {
    dataKey: 'rectification',
    props: {
      title: '整改信息',
      required: true,
      hideSwitch: false,
      combinationStepModel: true,
      rectificationData: { needRectification: true },
      dicKey: 'ProjectInspectionFlowLevelDict',
      configDateScope: { minDate: new Date(), maxDate: '2100-02-01', dayOffset: 0 },
      subKeyLevel: QUALITY.FLAWLEVEL,
      subKeyDate: QUALITY.LASTRECTIFICATIONDATE,
      allowClear: true,
    },
    // Only the key of the level is submitted, not the whole entry, and it is undefined as long as
    // no level is chosen. The date keeps the form in which the view delivers it.
    convert: ({ date, level }) => ({ flawLevel: level?.key, lastRectificationDate: date }),
  }),
  viewField('RectificationView', {
    dataKey: 'finished',
    props: { rectificationData: { needRectification: true, date: dayFromToday(2) }, dtProps: { title: '完成日期' } },
    convert: keep('finished'),
  }),
  { dataKey: '', type: 'View', props: { style: { height: 10 } } },
  viewField('SelectOrgsView', { dataKey: 'unit', props: { title: '检查单位' }, convert: keep('unit') }),
  viewField('CompanySelectView', { dataKey: 'company', props: { title: '所属部门' }, convert: keep('company') }),
  viewField('CompanySelectViewAll', { dataKey: 'companyAll', props: { title: '部门' }, convert: keep('companyAll') }),
  viewField('SupporterSelectView', { dataKey: 'supporter', props: { title: '参建单位' }, convert: keep('supporter') }),
  viewField('ResponsibleUserSelectView', { dataKey: 'inner', props: { title: '内部责任人' }, convert: keep('inner') }),
  viewField('SelectOrgUsersView', {
    dataKey: 'responsible',
    props: named({ title: '责任人', single: true }),
    // The picker delivers a list even for a single choice, so the first entry is taken. An empty
    // list gives null instead of an object with undefined properties. For a chosen person, only
    // userId and userName are kept.
    convert: ([person]) => (person ? { responsibleUserId: person.userId, responsibleUserName: person.userName } : null),
  }),
  viewField('SelectReviewersView', {
    dataKey: 'reviewers',
    props: { title: '复查人', userTypes: ['JLDW'] },
    convert: keep('reviewers'),
  }),
  viewField('SelectNotifyUserView', { dataKey: 'notified', props: { title: '抄送人' }, convert: keep('notified') }),
  { dataKey: '', type: 'View', props: { style: { height: 10 } } },
  viewField('ProjectSelectView', { dataKey: 'project', props: { title: '项目' }, convert: keep('project') }),
  viewField('InspectionTypeView', { dataKey: 'stage', props: { title: '施工阶段' }, convert: keep('stage') }),
  viewField('SelectInspectionTypeView', {
    dataKey: 'kind',
    props: {
      title: '检查类型',
      dataList: [
        { code: 'a', name: '日常' },
        { code: 'b', name: '专项' },
      ],
    },
    convert: keep('kind'),
  }),
  viewField('NewSelectView', { dataKey: 'empty', props: { title: '没有选项', showRequired: true } }),
  viewField('DataDictionarySelectView', {
    dataKey: 'specialty',
    props: { title: '专业', entityType: 'SpecialtyDict' },
    convert: keep('specialty'),
  }),
  viewField('DataDictionarySelectView', {
    dataKey: 'missing',
    props: { title: '空字典', entityType: 'TrialDict' },
    convert: keep('missing'),
  }),
  viewField('FlowSelectListView', {
    dataKey: 'flow',
    props: { title: '审批流程', moduleCode: 'trial', projectId: storage.loadProject() },
    convert: keep('flow'),
  }),
  viewField('QRNSelectView', { dataKey: 'plain', props: { title: '说明', content: '只显示内容' } }),
  viewField('SubmitActionView', { dataKey: 'submit', props: { title: '提交' } }),
  viewField('DeleteActionView', { dataKey: 'delete', props: {} }),
];

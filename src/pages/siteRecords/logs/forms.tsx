/*
 * Defines the three forms of a construction log: its date and weather, an entry about an event,
 * and the summary of the day. Creating a log leads straight on to the form for an entry, and once
 * an entry is submitted a callback closes the first form as well. Changes to an existing log go
 * through `saveLog`, which gets a function for settling conflicts with other users: a question for
 * the basic data, merging for the summary. Server refusals in these two forms are shown in a
 * dialog and keep the form open.
 */
import { compareDay, type Time } from '#/core/date';
import { EditionConfig } from '#/core/edition';
import { t } from '#/core/i18n';
import { type Id, sameId } from '#/core/ids';
import { logError } from '#/core/log';
import { storage } from '#/core/session';
import { choiceLine } from '#/forms/choices/choiceLine';
import { type Field, markUserSet, type Values } from '#/forms/engine';
import { dayLine, needed, textLine } from '#/forms/plainFields';
import { viewField } from '#/forms/viewField';
import type { MediaFile } from '#/media/files/mediaFile';
import { attachFiles } from '#/media/files/sendFiles';
import { InfoHeading } from '#/records';
import { askToReplace } from '#/records/form/askToReplace';
import { getPmbasicSpecialty } from '#/services/dictionaries';
import { WaterMarkManager } from '#/services/photoWatermark';
import {
  type ConstructionLog,
  createConstructionLog,
  createConstructionLogProblem,
  getConstructionLogDetailInfo,
  getConstructionLogProblems,
  type LogBasics,
  type LogEntry,
  type LogSummary,
  UPDATE_CONSTRUCTION_LOG_LIST,
} from '#/services/siteRecords/constructionLogs';
import { getProjectWeatherInfo } from '#/services/siteRecords/weather';
import { isDeleted } from '#/transport/RequestError';
import { requireList, serverMessage } from '#/transport/request';
import { ActionModal } from '#/widgets/dialogs/ActionModal';
import { Toast } from '#/widgets/overlay/Toast';
import { photos } from '../base/fields';
import { formPage } from '../base/formPage';
import { isOpen, titleOf, UPDATE_CONSTRUCTION_DETAIL } from './log';
import { mergeLines, type Settle, saveLog } from './saveLog';

/** Shows the server's reason until the user has read it. Errors without a reason are handled as everywhere. */
const showRefusal = (error: unknown): false => {
  // The empty fallback makes an error without a server message give a falsy reason, which is then
  // thrown on. A deleted log is thrown on too, even when the server gives a reason. The return
  // type is the literal false, so that `send` can return the result directly.
  const reason = serverMessage(error, '');
  if (!reason || isDeleted(error)) throw error;
  Toast.hide();
  ActionModal.alertTip(reason, undefined, { text: t('知道了') });
  return false;
};

interface LogParams {
  /** The log to change. */
  detail?: ConstructionLog;
  /**
   * Receives the log as it was saved. It is not called when the user declines to overwrite or the
   * save fails.
   */
  callback?: (log: ConstructionLog) => void;
}

/**
 * The keys are both the names of the form fields and the properties of the weather reply, and the
 * `Weather` type is derived from them. The texts are translation keys, so they go through `t`
 * where they are shown.
 */
const basics = {
  highestTemperature: '最高气温(摄氏度)',
  lowestTemperature: '最低气温(摄氏度)',
  weather: '气候',
} as const;

/** Two numbers cannot be merged, so the user decides which one is right. */
const askToOverwrite: Settle = async (now, mine, contested) => {
  // Clears the toast before the question is shown.
  Toast.hide();
  const titles: Values = { ...basics, segmentInfo: '标段' };
  // Builds a line for each contested field from the other user's value. A segment is an object and
  // shows its name, while the weather '雨' has no name and shows itself, as in "气候: 雨". `Object()`
  // makes the lookup of `name` work on undefined and null as well.
  const theirs = contested.map((name) => `${t(String(titles[name]))}: ${Object(now[name]).name ?? now[name] ?? ''}`);
  // Agreeing returns the user's own values. Declining returns undefined, so nothing is chosen to
  // be saved.
  return (await askToReplace(t('该日志已被他人修改，是否覆盖？'), theirs.join('\n'))) ? mine : undefined;
};

type Weather = Partial<Record<keyof typeof basics, string>>;

/**
 * A heading takes part in the field list only to be drawn: it has no value and an empty key.
 */
const heading = (text: string): Field => ({ dataKey: '', render: () => <InfoHeading text={text} /> });

/** The date and the weather of a log. Once the log exists, the form for its entries follows. */
export const ConstructionLogAddPage = formPage<LogParams>({
  title: () => t('施工日志录入'),
  question: ({ detail }) => (detail ? 'editing' : 'creating'),
  about: ({ detail }) => detail,
  fields: (form, params) => {
    const { detail } = params;
    /** The form may stay open past midnight. */
    const opened = Date.now();
    // Filled when the reply arrives. The weather lines read the variable each time they are
    // evaluated, so the form has to be refreshed after it is set.
    let today: Weather = {};
    if (!detail) {
      // The form can be used while this loads. A failure is only logged, and the user can still
      // type the weather.
      getProjectWeatherInfo({ projectId: storage.loadProject() }).then(
        (reply) => {
          today = reply?.data ?? {};
          form.refresh();
        },
        (error) => logError('weather of a log', error),
      );
    }
    /** The loaded weather is that of the day on which the form was opened, so it is not filled in for other days. */
    const weatherLine = (key: keyof typeof basics, maxLength: number): Field => ({
      ...textLine(key, { title: t(basics[key]), value: detail?.[key] ?? '', maxLength }),
      ...(!detail && {
        // A form opened on 2 January fills in the weather while the date is 2 January. If the date
        // is set to 1 January, the value to follow becomes empty, and it returns when the date is
        // set back. The comparison uses the day of opening and not the current time.
        follows: () => (compareDay(opened, form.find('recordDate')?.value as Time) === 0 ? (today[key] ?? '') : ''),
      }),
    });
    const hasTime = EditionConfig.isConstructLogAddTime();
    // One pattern serves both the display and the value that is sent, so the two cannot drift
    // apart.
    const pattern = hasTime ? 'yyyy-MM-dd hh:mm' : 'yyyy-MM-dd';
    // `made` has no line to draw and is empty at first. It lets a second submission find the log
    // that the first one created.
    const fields = [
      // The log that this form has created, with its values at that time.
      { dataKey: 'made', convert: (made: unknown) => ({ made }) },
      heading(t('基本信息录入')),
      ...(EditionConfig.isConstructLogAddSegment()
        ? [
            needed(
              viewField('SegmentSelectView', {
                dataKey: 'segmentInfo',
                value: detail?.segmentInfo,
                props: { title: t('标段') },
                // Only the id and name of the segment are kept, not the other properties of the
                // selected object.
                convert: ({ id, name }) => ({ segmentInfo: { id, name } }),
              }),
              t('请选择标段'),
            ),
          ]
        : []),
      {
        ...dayLine('recordDate', {
          title: t('记录日期'),
          value: detail?.recordDate ?? Date.now(),
          dateType: hasTime ? 'datetime' : 'date',
          timeType: pattern,
          sentAs: pattern,
          disabled: !!detail,
          configDateScope: { maxDate: new Date() },
        }),
        // The weather lines depend on the date, so they have to be evaluated again when it
        // changes.
        onValueChanged: () => form.refresh(),
      },
      weatherLine('highestTemperature', 8),
      weatherLine('lowestTemperature', 8),
      weatherLine('weather', 50),
    ];
    return detail ? markUserSet(fields) : fields;
  },
  button: ({ detail }) => ({ text: detail ? t('确定') : t('下一步') }),
  topic: UPDATE_CONSTRUCTION_LOG_LIST,
  // `made` and `recordDate` are taken out of the values. An edit sends only the rest, because the
  // date of an existing log is locked, while a new log gets the date back below.
  send: async ({ made, recordDate, ...entered }, form, { navigation, route, params }) => {
    const projectId = storage.loadProject();
    const { detail, callback } = params;
    // The log given here is the state from which the user started. Conflicts with a later state on
    // the server are settled by the question above.
    const change = (log: ConstructionLog, changes: Values) => saveLog(projectId, log, changes, askToOverwrite);
    try {
      if (detail) {
        const saved = await change(detail, entered);
        // No saved log means that the changes were not accepted, so the form stays open and the
        // caller is not told.
        if (!saved) return false;
        Toast.success(t('编辑成功'), 1.5);
        callback?.(saved);
        return true;
      }
      const props = { recordDate: String(recordDate), ...entered };
      let log = made as ConstructionLog | undefined;
      if (log) {
        // The user has come back from the entry form and submitted again. The existing log is
        // changed, so that one day does not get a second log.
        log = await change(log, props);
        if (!log) return false;
      } else {
        const segmentId = (entered as LogBasics).segmentInfo?.id;
        // Spreading undefined adds nothing, so the body has no `segmentId` when no segment was
        // chosen.
        const body = { ...props, ...(segmentId && { segmentId }) };
        const { id } = await createConstructionLog({ projectId, props: body, submitKey: form.submitKey });
        // Built from the values just sent and the new id, without loading the log. It becomes the
        // starting state if the user returns and changes something.
        log = { ...props, id };
        Toast.success(t('创建成功'), 1.5);
      }
      // If the user returns to this page, it continues with the same log.
      form.setValue('made', log);
      const { id } = log;
      // Passed to the entry form as its callback, so submitting an entry also closes this page,
      // which is found by its route key.
      const close = () => storage.goBack(navigation, route.key);
      const day = titleOf({ id, recordDate: String(recordDate) });
      // Returns a function instead of true, which leaves the step to the entry form to the caller
      // of `send`.
      return () => {
        // `made` is the value from before this submission. On the first pass it is undefined and
        // the message about the new log stays visible. On a later pass there is no such message,
        // and a toast that is still showing is hidden.
        if (made) Toast.hide();
        storage.pushNext(navigation, 'ConstructionLogProblemAddPage', { id, day, callback: close });
      };
    } catch (error) {
      return showRefusal(error);
    }
  },
});

interface EntryParams {
  /** Id of the log. */
  id: Id;
  /** Tells the user which day the log is about. */
  day?: string;
  /** The entry to change. */
  item?: LogEntry;
  /**
   * Set when the form follows the creation of a log. The detail page opens the form without it and
   * relies on the topic.
   */
  callback?: () => void;
}

const MAX_TEXT = 1000;

const loadSpecialities = async (): Promise<{ code?: string; name?: string }[]> =>
  requireList(await getPmbasicSpecialty());

/** The form for an event on site during the day. */
export const ConstructionLogProblemAddPage = formPage<EntryParams>({
  title: () => t('情况记录'),
  question: ({ item }) => (item ? 'editing' : 'creating'),
  about: ({ id }) => id,
  fields: (_form, { item, day }) => {
    const fields = [
      ...(day ? [heading(day)] : []),
      choiceLine({
        title: t('专业'),
        load: loadSpecialities,
        names: ['specialityCode', 'specialityName'],
        value: item && { code: item.specialityCode, name: item.specialityName },
        placeholder: t('请选'),
        missing: t('请选择专业'),
      }),
      needed(
        viewField('TextareaView', {
          dataKey: 'description',
          value: item?.description,
          props: { placeholder: t('现场情况描述(必填项)'), maxLength: MAX_TEXT },
          convert: (description) => ({ description }),
        }),
        t('请填写现场描述情况！'),
      ),
      photos({
        title: t('照片'),
        value: item?.files,
        max: 9,
        watermarkSetting: WaterMarkManager.getConstructLogWatermarkSetting(),
      }),
    ];
    return item ? markUserSet(fields) : fields;
  },
  button: () => ({
    text: t('提交'),
    question: { title: t('是否确认提交？'), text: t('情况一旦提交将无法修改！'), confirm: t('确定') },
  }),
  // Fetches the entry again before it is changed. A new entry has nothing to fetch and gives
  // undefined. Otherwise the entries of the log are searched by id, and the parameters come back
  // with the current entry in place of the old one. An entry that is not found also gives
  // undefined.
  latest: async (params) => {
    const { id: logId, item } = params;
    if (!item) return undefined;
    const all = await getConstructionLogProblems({ projectId: storage.loadProject(), logId, size: 1000 });
    const now = all.content.find(({ id }) => sameId(id, item.id));
    return now && { ...params, item: now };
  },
  topic: UPDATE_CONSTRUCTION_DETAIL,
  send: async ({ files, ...entered }, { submitKey }, { params: { id, item, callback } }) => {
    // One call serves both cases: `problemId` is undefined for a new entry and names the entry to
    // change otherwise. The files are attached while the arguments are built, so if that fails,
    // the entry is not sent.
    await createConstructionLogProblem({
      projectId: storage.loadProject(),
      logId: id,
      problemId: item?.id,
      props: { ...entered, files: await attachFiles(files as MediaFile[]) },
      submitKey,
    });
    // Runs only after the entry is stored, because a rejection above leaves `send` first.
    callback?.();
    Toast.success(t('提交成功'), 1.5);
    return true;
  },
});

/**
 * Each tuple ties a property of the log to its heading and its placeholder. The order of the
 * tuples is the order on the form.
 */
type Summary = readonly [name: keyof LogSummary, heading: string, placeholder: string][];

const standard: Summary = [
  ['exitProblem', '存在问题', '问题描述...'],
  ['handleDescription', '处理情况', '情况描述...'],
  ['otherDescription', '其他', '其他描述...'],
];

/**
 * Reuses the property names of the standard form with other meanings: `exitProblem` holds the plan
 * for the next day here. The headings may change, but a changed property name would move the text
 * to another row of the detail page.
 */
const ofAirport: Summary = [
  ['materialSituation', '主要材料设备进出场情况', '其他描述...'],
  ['exitProblem', '次日施工计划', '问题描述...'],
  ['handleDescription', '变更签证情况', '情况描述...'],
  ['otherDescription', '需协调事项及处理情况', '其他描述...'],
  ['remark', '备注及提醒事项', '其他描述...'],
];

/** The form for the summary of the day. */
export const ConstructionLogSummaryPage = formPage<Required<Pick<LogParams, 'detail'>> & Pick<LogParams, 'callback'>>({
  title: () => t('添加日志总结'),
  question: () => 'editing',
  about: ({ detail }) => detail,
  // Each tuple gives two fields, a heading and a text area. With the day's title on top, that
  // makes 7 fields for the standard form and 11 for the other one.
  fields: (_form, { detail }) =>
    markUserSet([
      heading(titleOf(detail)),
      ...(EditionConfig.isDorvamel() ? ofAirport : standard).flatMap(([name, title, placeholder]) => [
        heading(t(title)),
        viewField('TextareaView', {
          dataKey: name,
          value: detail[name],
          props: { title: t(title), placeholder: t(placeholder), maxLength: MAX_TEXT },
          // The computed key stores each text under its own property, for example { remark: 'text'
          // }.
          convert: (text) => ({ [name]: text }),
        }),
      ]),
    ]),
  button: () => ({ text: t('完成') }),
  topic: UPDATE_CONSTRUCTION_DETAIL,
  send: async (values, _form, { params: { detail, callback } }) => {
    const projectId = storage.loadProject();
    try {
      // Another user may have submitted the log for approval since this page was opened.
      if (!isOpen(await getConstructionLogDetailInfo({ projectId, logId: detail.id }))) {
        // The form stays open with the typed text, and nothing is saved.
        Toast.hide();
        ActionModal.alertTip(t('日志已提交审批，无法修改'), undefined, { text: t('知道了') });
        return false;
      }
      // Texts can be combined, so `mergeLines` settles conflicts here and the user is not asked
      // which version to keep.
      const saved = await saveLog(projectId, detail, values, mergeLines);
      Toast.hide();
      if (saved) callback?.(saved);
      // The saved log becomes a plain boolean: true ends the form, and false keeps it open when
      // nothing was saved.
      return !!saved;
    } catch (error) {
      return showRefusal(error);
    }
  },
});

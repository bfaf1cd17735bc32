/*
 * Shows the form that announces a delivery of a material or device and submits it. The tenant's
 * configuration decides which optional fields exist, what they are called and whether they must be
 * filled in. Each field's `convert` turns its value into submitted data, so one field can yield
 * several properties, and `send` adds blanks and uploaded files to these. The segment and the
 * people of a submission are remembered and become the initial values of a later form. Once the
 * form is ready, two effects correct it: one checks the remembered people, the other loads a
 * missing element name.
 */
import { useEffect } from 'react';
import { lastPlace, rememberPlace } from '#/bills/lastPlace';
import type { Person } from '#/choosers/people/chooserParams';
import { nameOf } from '#/choosers/people/showName';
import { t } from '#/core/i18n';
import type { Id } from '#/core/ids';
import { logError } from '#/core/log';
import { storage } from '#/core/session';
import { TenantCustomConfig } from '#/core/tenantConfig';
import type { FacilityFormField } from '#/core/tenantConfig/facilityForm';
import type { Field, Values } from '#/forms/engine';
import { dayLine, gap, needed, pageLine, textLine } from '#/forms/plainFields';
import { loadElementName } from '#/forms/requests';
import { RelevantModelRow } from '#/forms/rows/linkRows';
import { viewField } from '#/forms/viewField';
import type { MediaFile } from '#/media/files/mediaFile';
import { sendFiles } from '#/media/files/sendFiles';
import type { ModelElement } from '#/preview/places';
import { FormView, type StepPageProps, useRecordForm } from '#/records';
import { commitFacilityAcceptance } from '#/services/materials';
import { LoadingView } from '#/widgets/overlay/LoadingView';
import { Toast } from '#/widgets/overlay/Toast';
import { Page } from '#/widgets/Page';
import { ListRowItem } from '#/widgets/rows/ListRowItem';
import { specificationOf } from '../deliveryRows';
import { attachments, description, formTitle, photos, video } from '../fields';
import { facilitiesChanged } from '../states';
import { facilityPart, isQuantity, type PickedFacility } from './application';
import { lastPeople, type PeopleKey, rememberPeople, removeFormerMembers } from './lastPeople';

/**
 * Reads the configuration at each call and not at import, so the fields follow the configuration
 * at the time the form is made.
 */
const setting = (key: FacilityFormField) => TenantCustomConfig.facilityCustomConfig().form[key];

/** A text field that the tenant can hide, rename or make required. */
const line = (key: FacilityFormField, more: Partial<Parameters<typeof textLine>[1]> = {}): Field[] => {
  // A hidden field gives an empty list and a shown one a list with one field, so `makeFields` can
  // spread either without a check.
  const { enable, require, placeholder = '' } = setting(key);
  if (!enable) return [];
  const title = formTitle(key);
  // `more` comes last and can therefore override the tenant's settings. The quantity uses it to
  // add its keyboard and its check.
  const field = textLine(key, { title, placeholder: t(placeholder), required: require, ...more });
  return [require ? needed(field, t('请填写{{title}}', { title })) : field];
};

const segment = (): Field => {
  // The place that `remember` stored after an earlier submission. Without one, the field starts
  // empty.
  const last = lastPlace().segment;
  const field = viewField('SegmentSelectView', {
    dataKey: 'segmentId',
    value: last && { id: last.id, name: last.name },
    props: { title: t('标段'), isRemembered: true },
    // Submits the id alone. The name stays in the field's value, where `remember` finds it.
    convert: ({ id }) => ({ segmentId: id }),
  });
  return needed(field, t('请选择标段'));
};

const facility = (): Field =>
  needed(
    pageLine<PickedFacility>('facilityId', {
      title: t('材设名称'),
      required: true,
      // Drops empty parts before joining, so an entry without a specification shows its name
      // without a trailing space.
      nameOf: (picked) => [picked.name, specificationOf(picked)].filter(Boolean).join(' '),
      open: (picked, callback) => storage.pushNext(null, 'FacilityNameListPage', { chosenId: picked?.id, callback }),
      convert: facilityPart,
    }),
    t('请选择材设名称'),
  );

/** The unit of the quantity, from the dictionary. */
const unit = (): Field[] => {
  if (!setting('unit').enable) return [];
  return [
    {
      dataKey: 'shownUnit',
      // The row has a key of its own and only mirrors `unit`, which the facility field submits
      // through `facilityPart`. Choosing another entry thus changes the shown unit too.
      follows: (values) => values.unit,
      // Keeps the row hidden until an entry with a unit is chosen.
      checkVisible: (values) => !!values.unit,
      render: ({ value }) => (
        <ListRowItem title={formTitle('unit')} detail={String(value ?? '')} hideArrow bottomSeparator="indent" />
      ),
    },
  ];
};

interface PersonOptions {
  title: string;
  userTypes: string[];
  convert: (people: readonly Person[]) => Values | null;
  single?: boolean;
  isNeeded?: boolean;
}

/**
 * `dataKey` is both the field's key and the key under which `lastPeople` looks up the initial
 * value, so the two must stay the same. The chooser gets sections only for several user types:
 * `['SGDW']` alone has none.
 */
const people = (dataKey: PeopleKey, { title, userTypes, convert, single, isNeeded }: PersonOptions): Field => {
  const field = viewField('SelectReviewersView', {
    dataKey,
    value: lastPeople(dataKey),
    props: { title, userTypes, single, section: userTypes.length > 1, showStar: isNeeded },
    convert,
  });
  return isNeeded ? needed(field, t('请选择{{title}}', { title })) : field;
};

/** The submitted data of a single person with their firm. */
const named =
  (role: 'acceptance' | 'supervisor') =>
  ([person]: readonly Person[]): Values | null =>
    person
      ? {
          [`${role}UserId`]: person.userId,
          [`${role}UserName`]: nameOf(person),
          [`${role}CompanyId`]: person.deptId,
          [`${role}CompanyName`]: person.coperationName,
        }
      : null;

function makeFields(element?: ModelElement): Field[] {
  const { applyFiles, supervisor, owner, model } = TenantCustomConfig.facilityCustomConfig().form;
  const quantity = line('quantity', {
    keyboardType: 'decimal-pad',
    // `isQuantity` rejects an empty text, so it is applied only where the tenant requires a
    // quantity. Then '2.5' passes, while '0', '-1' and '1.' bring up the message.
    check: (text) => (setting('quantity').require && !isQuantity(text) ? t('请填写合法的进场数量') : undefined),
  });
  return [
    segment(),
    facility(),
    ...quantity,
    ...unit(),
    needed(dayLine('approachDate', { title: t('进场时间'), value: Date.now(), required: true }), t('请选择进场时间')),
    ...(applyFiles.enable
      ? [
          photos('files', {
            title: formTitle('applyFiles'),
            missing: applyFiles.require ? t('请填写{{title}}', { title: formTitle('applyFiles') }) : undefined,
          }),
        ]
      : []),
    video(),
    gap,
    people('acceptanceUserId', {
      title: t('接收人'),
      userTypes: ['SGDW'],
      single: true,
      isNeeded: true,
      convert: named('acceptance'),
    }),
    ...line('contractBrand'),
    ...line('brand'),
    ...(supervisor.enable
      ? [
          people('supervisorUserId', {
            title: formTitle('supervisor'),
            userTypes: supervisor.userTypes ?? ['JLDW'],
            single: true,
            isNeeded: supervisor.require,
            convert: named('supervisor'),
          }),
        ]
      : []),
    ...(owner.enable
      ? [
          people('ownerUserIds', {
            title: formTitle('owner'),
            userTypes: owner.userTypes ?? ['NBDW'],
            single: owner.single,
            isNeeded: owner.require,
            // Two parallel lists: the name at an index belongs to the id at the same index, so
            // both must be built from `chosen` in the same order.
            convert: (chosen) => ({
              ownerUserIds: chosen.map(({ userId }) => userId),
              ownerUserNames: chosen.map(nameOf),
            }),
          }),
        ]
      : []),
    gap,
    ...line('manufacturer'),
    ...line('supplier'),
    ...line('position'),
    ...(model.enable
      ? [
          {
            dataKey: 'element',
            value: element,
            // `Object` gives the row an empty object while no element is linked.
            render: (field, change) => (
              <RelevantModelRow
                kind="facility"
                relevantModel={Object(field.value)}
                onSelectChange={(element) => change(element)}
              />
            ),
            convert: (element) => {
              const { elementId, elementName, kdocFileId } = Object(element);
              // Without an element id there is no link, so a leftover name or file id is not
              // submitted on its own.
              return elementId ? { elementId, elementName, kdocFileId } : null;
            },
          } satisfies Field,
        ]
      : []),
    description(t('补充说明'), t('补充说明')),
    ...attachments(9),
  ];
}

/** The server requires these values even if the user has left them empty, or if the tenant hides their fields. */
const requiredByServer = {
  quantity: '',
  supervisorUserId: '',
  supervisorUserName: '',
  supervisorCompanyId: '',
  supervisorCompanyName: '',
  ownerUserIds: [],
  ownerUserNames: [],
  brand: '',
  manufacturer: '',
  supplier: '',
  position: '',
  elementId: '',
  elementName: '',
  kdocFileId: '',
};

/** Announces a delivery, which the supervisor will inspect. */
export default function FacilityApplyPage({ navigation, route }: StepPageProps<{ relevantModel?: ModelElement }>) {
  const { form, isReady } = useRecordForm({
    navigation,
    page: route,
    params: route.params,
    question: 'patrol',
    // The element with which the page was opened becomes the initial value of the model field,
    // provided the tenant enables that field.
    makeFields: () => makeFields(route.params?.relevantModel),
    send: async (values, made) => {
      Toast.loading(t('提交中...'), 0);
      // Both uploads must finish before the commit, since the body contains their results. If
      // either fails, `Promise.all` rejects and no delivery is committed. The results come in the
      // order of the input lists, not in the order in which the uploads end.
      const [files, videos] = await Promise.all(
        [values.files, values.videos].map((list) => sendFiles((list ?? []) as MediaFile[])),
      );
      // The date field holds a timestamp in milliseconds, as its initial `Date.now()` shows. The
      // server gets an ISO string in UTC.
      const approachDate = new Date(values.approachDate as number).toISOString();
      // Later spreads win. A brand entered in the form replaces the blank from `requiredByServer`,
      // and the uploaded files and the converted date replace the raw values of the form.
      const body = { notificationUsers: [], ...requiredByServer, ...values, files, videos, approachDate };
      await commitFacilityAcceptance(storage.loadProject(), body, made.submitKey);
      Toast.success(t('提交成功'), 1.5);
      facilitiesChanged();
      return true;
    },
    remember: (_values, made) => {
      rememberPeople(made);
      // Read from the field because the submitted values hold only the segment's id, while
      // `rememberPlace` also takes the name. The cast relies on a chosen segment, which the form
      // asks for.
      const chosen = made.find('segmentId')?.value as { id: Id; name: string };
      rememberPlace({ segmentId: chosen.id, segmentName: chosen.name });
    },
  });
  // The initial people come from an earlier submission and may have left the project since. The
  // check needs the finished form, and its failure is only logged, so that the form stays usable.
  useEffect(() => {
    if (isReady) removeFormerMembers(form).catch((error) => logError('who is still on the project', error));
  }, [isReady, form]);
  const element = route.params?.relevantModel;
  useEffect(() => {
    const { kdocFileId, elementId, elementName } = element ?? {};
    // Loads a name only for an element that came with both ids but without a name.
    if (!isReady || !kdocFileId || !elementId || elementName) return;
    loadElementName(kdocFileId, elementId).then(
      (name) => {
        // The user may have linked another element while the name was loading. If the page was
        // opened with element 5 and the field now holds 9, the name of 5 is dropped.
        const linked = Object(form.find('element')?.value);
        if (linked.elementId === elementId) form.setValue('element', { ...element, elementName: name });
      },
      (error) => logError('name of an element', error),
    );
  }, [isReady, form, element]);
  return (
    <Page navigation={navigation} title={t('新增材设进场申请')}>
      {isReady ? (
        <FormView form={form} actions={[{ text: t('提交'), tone: 'main', onPress: () => void form.submit() }]} />
      ) : (
        <LoadingView />
      )}
    </Page>
  );
}

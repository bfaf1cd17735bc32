/*
 * Defines four fields and places them one by one between rows that the form engine does not know.
 * A field's value is turned by convert into the properties to submit, and valid then judges that
 * converted result, not the raw value. A successful submit stores the values, which appear below
 * the button. The drawing point and the model element live in separate state, so they are not
 * among the field values.
 */
import { useState } from 'react';
import { View } from 'react-native';
import { SegmentSingleSelectRow } from '#/forms/choices/SegmentSingleSelectRow';
import {
  type Field,
  FormField,
  type FormNavigation,
  FormScrollView,
  useForm,
  useKeptForm,
  useLeaveQuestion,
} from '#/forms/engine';
import { AttachmentChooserView } from '#/forms/media/AttachmentChooserView';
import { ImageVideoChooserView } from '#/forms/media/ImageVideoChooserView';
import { PlacardExampleView } from '#/forms/media/PlacardExampleView';
import { RelevantBlueprintRow, RelevantModelRow } from '#/forms/rows/linkRows';
import { NumericStepperRow } from '#/forms/rows/NumericStepperRow';
import { viewField } from '#/forms/viewField';
import type { MediaFile } from '#/media/files/mediaFile';
import type { DrawingPoint, ModelElement } from '#/preview/places';
import { StatusActionButton } from '#/widgets/buttons/StatusActionButton';
import { Submitted } from './Submitted';

type Media = readonly MediaFile[];

const fields = (): Field[] => [
  {
    dataKey: 'photos',
    // Photos and videos form one value, so each change has to pass both or the missing one is
    // lost. Before the first change the value is undefined, and spreading that adds no props.
    render: (field, change) => (
      <PlacardExampleView title="现场照片" placards="quality_acceptance_audit">
        <ImageVideoChooserView
          {...(field.value as { files?: Media; videos?: Media } | undefined)}
          hasVideo
          onChange={(files, videos) => change({ files, videos })}
        />
      </PlacardExampleView>
    ),
    // Object(undefined) is an empty object, so an untouched field contributes nothing. An existing
    // value passes through with its files and videos as they are.
    convert: (value) => Object(value),
  },
  {
    dataKey: 'segment',
    props: { title: '标段' },
    render: (field, change) => (
      <SegmentSingleSelectRow
        title="标段"
        showRequired
        showStar
        dataList={[
          { id: 1, name: '一标段' },
          { id: 2, name: '二标段' },
        ]}
        value={field.value as object | undefined}
        selectCallback={(segment) => change(segment, true)}
      />
    ),
    // Before a choice, Object() lets both properties be read as undefined instead of throwing.
    // Choosing the first entry gives segmentId 1 and segmentName 一标段.
    convert: (segment) => ({ segmentId: Object(segment).id, segmentName: Object(segment).name }),
    // A returned text is the reason for refusal, and undefined means valid. The test is for
    // truthiness, so an id of 0 would count as not chosen.
    valid: (converted) => (converted?.segmentId ? undefined : '您还未选择标段！'),
  },
  viewField('SiteSelectView', {
    dataKey: 'site',
    props: { title: '部位', showStar: true, placeholder: '请选择（必填）' },
    // The floor may be absent: a site with only a building gives an undefined floorId and still
    // passes, since valid looks at buildingId alone.
    convert: ({ selectedBuilding, selectedFloor }) => ({
      buildingId: selectedBuilding?.id,
      floorId: selectedFloor?.id,
    }),
    valid: (converted) => (converted?.buildingId ? undefined : '您还未选择部位！'),
  }),
  viewField('TextareaView', {
    dataKey: 'description',
    props: { title: '现场情况描述', showStar: true, placeholder: '请输入（必填）...' },
    convert: (description) => ({ description }),
    // An empty string is refused like a missing one, but a text of spaces passes.
    valid: (converted) => (converted?.description ? undefined : '您还未填写现场情况描述！'),
  }),
];

/** A form whose page places the fields itself, with other rows between them. */
export function ComposedForm({ navigation, params }: { navigation: FormNavigation; params?: object }) {
  const [submitted, setSubmitted] = useState<object>();
  const [point, setPoint] = useState<DrawingPoint>();
  const [element, setElement] = useState<ModelElement>();
  // The function itself is passed, not its result. The callback can refer to the form because it
  // runs on submit, after this assignment.
  const form = useForm(fields, {
    doSubmit: ({ values }) => {
      form.markFinished();
      setSubmitted(values);
    },
  });
  useLeaveQuestion(form, navigation);
  // The page name and a copy of the route's parameters are registered with the kept form; absent
  // parameters become an empty object. Nothing is drawn until the hook reports ready, and the
  // early return has to stay below all hooks, as React needs the same hook calls in each render.
  const isReady = useKeptForm(form, { name: 'FormTrialPage', params: { ...params } });
  if (!isReady) return null;
  return (
    <FormScrollView form={form}>
      <FormField form={form} dataKey="photos" />
      <FormField form={form} dataKey="segment" />
      <FormField form={form} dataKey="site" />
      <RelevantBlueprintRow relevantBlueprint={point} onSelectChange={setPoint} />
      <RelevantModelRow relevantModel={element} onSelectChange={setElement} />
      <NumericStepperRow title="现场人数" extTitle="人" max={99} />
      <FormField form={form} dataKey="description" />
      <AttachmentChooserView maxLength={2} onChange={() => undefined} />
      <View style={{ padding: 20 }}>
        <StatusActionButton text="提交" style={{ height: 44 }} onClick={() => void form.submit()} />
      </View>
      <Submitted values={submitted} />
    </FormScrollView>
  );
}

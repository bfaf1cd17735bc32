/*
 * Supplies a step page with a fixed record, two fields, a check, a send function and two buttons.
 * The pressed button sets "passed", the check reads it together with the description, and the
 * values then go to send with the loaded record and a submit key.
 */
import { storage } from '#/core/session';
import { viewField } from '#/forms/viewField';
import { StepPage, type StepPageProps } from '#/records';
import { requestJSON } from '#/transport/request';
import { AppText } from '#/widgets/AppText';

const Sample = ({ detail }: { detail: { name: string } }) => <AppText>{detail.name}</AppText>;

/**
 * A record with photos that is sent as a step, with everything that a feature has to define. Only available in a client
 * for tests.
 */
export default function StepTrialPage(props: StepPageProps) {
  // A pass needs no description. For a return, 有裂缝 has three characters and is refused, as the
  // text needs at least five.
  return (
    <StepPage
      {...props}
      title="样板验收"
      load={async () => ({ id: 1, name: '卫生间防水样板' })}
      head={({ name }) => [{ text: name }]}
      fields={() => [
        viewField('TextareaView', {
          dataKey: 'description',
          props: { title: '验收意见', required: true },
          convert: (description) => ({ description }),
        }),
        viewField('ImagesSelectView', {
          dataKey: 'files',
          props: { title: '现场照片', maxSelectedCount: 4 },
          convert: (files) => ({ files }),
        }),
      ]}
      check={({ passed, description }) => ({
        description: passed || String(description).length > 4 ? undefined : '请说明退回原因',
      })}
      send={async (values, { id }, submitKey) => {
        const body = JSON.stringify(values);
        // The submit key goes along as the idempotency key, so that a repeated send can be
        // recognised as the same one.
        await requestJSON(`/trial/${storage.loadProject()}/samples/${id}`, {
          method: 'POST',
          proof: 'id',
          body,
          idempotencyKey: submitKey,
        });
        // Reached only after the request has resolved; if it rejects, the error goes to the
        // caller.
        return true;
      }}
      buttons={() => [
        {
          text: '退回',
          tone: 'return',
          sets: { passed: false },
          question: { title: '是否退回？', text: '退回后需重新验收', confirm: '确认退回' },
        },
        { text: '通过', tone: 'main', sets: { passed: true } },
      ]}
      Details={Sample}
    />
  );
}

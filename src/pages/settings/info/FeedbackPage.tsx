/*
 * Collects a name, an email address, a title and a message, and sends them as feedback. `StepPage`
 * gets the fields and passes the filled form to `send`, which `perform` runs with the texts for
 * progress, success and failure. `send` has to throw whenever nothing was delivered, since a
 * normal return counts as success.
 */
import { t } from '#/core/i18n';
import { logError } from '#/core/log';
import { needed, textLine } from '#/forms/plainFields';
import { viewField } from '#/forms/viewField';
import { perform, StepPage, type StepPageProps } from '#/records';
import { type Feedback, feedbacks } from '#/services/account';
import { noNetworkError } from '#/transport/deadLine';
import { reachesServer } from '#/transport/network/connection';

/** Addresses vary more than any exact pattern can cover. */
const email = /^[^\s@]+@[^\s@]{3}/;

/**
 * `dataKey` must be a field of `Feedback`, as the form object is sent under these keys.
 */
const line = (dataKey: keyof Feedback, title: string, missing: string, check?: (text: string) => string | undefined) =>
  needed(textLine(dataKey, { title, required: true, maxLength: 100, check }), missing);

const message = () =>
  needed(
    viewField('TextareaView', {
      dataKey: 'content',
      props: { title: t('留言内容...'), placeholder: t('留言内容...'), maxLength: 2000, required: true },
      // Removes spaces and line breaks around the message, but not within it.
      convert: (text) => ({ content: text.trim() }),
    }),
    t('请输入内容'),
  );

/**
 * A missing reply is turned into an error as well.
 */
const send = async (feedback: object): Promise<void> => {
  if (!reachesServer()) throw noNetworkError();
  const reply = await feedbacks(feedback as Feedback).catch((error: unknown) => logError('feedbacks', error));
  if (!reply) throw new Error('no answer');
};

/** The form for feedback to the operator of the platform. */
export default function FeedbackPage(props: StepPageProps) {
  const wrong = t('请输入合法邮箱');
  return (
    <StepPage<object>
      {...props}
      title={t('意见反馈')}
      question="leaving"
      load={async () => ({})}
      fields={() => [
        line('name', t('姓名'), t('请输入名称')),
        line('email', t('邮箱'), wrong, (text) => (email.test(text) ? undefined : wrong)),
        line('title', t('标题'), t('请输入主题')),
        message(),
      ]}
      send={(feedback) =>
        perform(() => send(feedback), {
          busy: t('...'),
          done: t('提交成功'),
          failed: t('服务正在维护中，请使用其他联系方式'),
        })
      }
      buttons={() => [{ text: t('提交'), tone: 'main' }]}
    />
  );
}

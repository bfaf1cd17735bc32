import { StyleSheet, View } from 'react-native';
import { t } from '#/core/i18n';
import { color, font } from '#/core/tokens';
import { AppText } from '#/widgets/AppText';
import { TopButton } from './MeetingFrame';
import type { useMeeting } from './useMeeting';

interface Props {
  meeting: ReturnType<typeof useMeeting>;
  /** True for the user on site, whom the others see and hear. */
  isOnSite: boolean;
}

const question = ({ meeting: { members }, isOnSite }: Props): string => {
  const names = members.map(({ name }) => name).join('、');
  const present = names ? t('会议中：{{names}}', { names }) : t('会议中暂无他人');
  return isOnSite ? `${present}\n${t('进入后，会议中的人会看到并听到您')}` : present;
};

const textOf = (props: Props): string => {
  const { meeting, isOnSite } = props;
  if (meeting.isAsked) return question(props);
  if (meeting.problem) return meeting.problem;
  if (!meeting.joined) return t('正在进入会议...');
  return isOnSite ? t('摄像头已关闭') : `${t('等待现场画面')}\n${t('由现场人员佩戴的设备拍摄')}`;
};

/** Shown while a meeting has no picture. Explains why, and offers what the user can do about it. */
export const MeetingStatus = (props: Props) => (
  <View role="status" style={styles.message}>
    <AppText style={styles.text}>{textOf(props)}</AppText>
    {props.meeting.isAsked && <TopButton text={t('进入会议')} isOutlined onPress={props.meeting.enter} />}
    {!!props.meeting.problem && <TopButton text={t('重试')} isOutlined onPress={props.meeting.retry} />}
  </View>
);

const styles = StyleSheet.create({
  message: { alignItems: 'center', gap: 16, padding: 24 },
  text: { fontSize: font.value, color: color.white, textAlign: 'center' },
});

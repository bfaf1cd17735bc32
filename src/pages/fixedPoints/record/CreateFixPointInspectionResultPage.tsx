import { StyleSheet, View } from 'react-native';
import { t } from '#/core/i18n';
import { sameId } from '#/core/ids';
import { type Navigator, storage } from '#/core/session';
import { color, font, stateTag } from '#/core/tokens';
import { DoneView } from '#/records';
import { useFollowUpRecord } from '#/records/useFollowUpRecord';
import { AppText } from '#/widgets/AppText';
import { PageHeader } from '#/widgets/header/PageHeader';
import { type Finding, openTask, raiseBill, type TaskPlace } from '../openPages';

interface Props {
  navigation: Navigator;
  route: { key: string; params: TaskPlace & { isNormal: boolean; finding: Finding } };
}

/** Shown after a visit was submitted. */
export default function CreateFixPointInspectionResultPage({ navigation, route }: Props) {
  const { isNormal, finding, ...place } = route.params;
  const close = () => storage.goBack(navigation, route.key);
  useFollowUpRecord(({ visit }) => sameId(visit?.inspectionId, place.inspectionId), close);
  return (
    <View style={styles.page}>
      <PageHeader title={t('操作成功')} onBack={close} />
      <DoneView
        text={t('巡视结果提交成功')}
        links={[
          ...(isNormal
            ? []
            : [{ text: t('+ 安全检查'), onPress: () => void raiseBill(navigation, place.inspectionId, finding) }]),
          { text: t('查看详情'), onPress: () => openTask(navigation, place) },
        ]}
        onDone={close}
      >
        <AppText style={styles.text}>
          {`${t('巡视结果')} `}
          <AppText style={[styles.result, { color: isNormal ? stateTag.done.text : color.errorText }]}>
            {isNormal ? t('正常') : t('发现隐患')}
          </AppText>
        </AppText>
      </DoneView>
    </View>
  );
}

const styles = StyleSheet.create({
  page: { flex: 1, backgroundColor: color.white },
  text: { color: color.textSecond, fontSize: font.value },
  result: { fontSize: font.value, fontWeight: 'bold' },
});

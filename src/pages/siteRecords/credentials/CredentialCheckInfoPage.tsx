/*
 * Shows a worker from the register with their certificates, each beside its picture, and lets the
 * user record whether person and papers match. The worker arrives complete in the route params, so
 * nothing is loaded here. A match is saved on this page, then published, and the page closes. A
 * mismatch is reported on a further page, which calls back after saving so that the buttons here
 * disappear.
 */
import { useState } from 'react';
import { Image, StyleSheet, View } from 'react-native';
import { formatDate, type Time, toDate } from '#/core/date';
import { daysFromToday } from '#/core/days';
import { t } from '#/core/i18n';
import { type Navigator, storage } from '#/core/session';
import { SimpleNetImagesView } from '#/media/NetImagesView';
import { emit } from '#/platform/events';
import { DetailFrame, InfoHeading, type InfoRow, InspectionInfoRowView, perform } from '#/records';
import { predicates } from '#/rights/predicates';
import { addStaffCheckRecord, type StaffInfoRecord } from '#/services/siteRecords/workerPapers';
import { loadIcon } from '#/widgets/icons/icons';
import { NoDataView } from '#/widgets/NoDataView';
import { CHECK_SAVED, finalQuestion, MATCHED } from './check';

interface SectionProps {
  title: string;
  rows: InfoRow[];
  /**
   * May be left out, as for a certificate without images; the default is then an empty list and
   * the icon is shown.
   */
  pictures?: readonly string[];
  /** Shown if there is no picture. */
  icon: string;
}

/** The data in the register, beside the picture that the user compares. */
const Section = ({ title, rows, pictures = [], icon }: SectionProps) => (
  <View>
    <InfoHeading text={title} />
    <View style={styles.section}>
      <View style={styles.rows}>
        {rows.map((row) => (
          <InspectionInfoRowView key={row.leftTitle} {...row} />
        ))}
      </View>
      {pictures.length ? (
        <SimpleNetImagesView allowSingle={false} files={pictures.map((url) => ({ url }))} style={styles.pictures} />
      ) : (
        <Image source={loadIcon(icon)} style={styles.picture} resizeMode="contain" />
      )}
    </View>
  </View>
);

/**
 * The mark is added only below zero: a date at -1 is shown as expired, one at 0 (today) is not.
 * The check with toDate comes first, so a missing date is never marked as expired.
 */
const validUntil = (time: Time): string => {
  const isOver = toDate(time) && daysFromToday(time) < 0;
  return [formatDate(time, 'yyyy-MM-dd'), isOver && t('已过期')].filter(Boolean).join(' ');
};

interface Props {
  navigation: Navigator;
  route: { key: string; params: StaffInfoRecord };
}

/** A worker with their documents. The user decides whether they match. */
export default function CredentialCheckInfoPage({ navigation, route }: Props) {
  // The default lets the code below map the certificates and test their count even if the register
  // returned none.
  const { identification, name, age, teamName, photoSrc, certs = [] } = route.params;
  // Set by the report page's callback. It hides both buttons, so that one visit does not produce a
  // second judgement.
  const [isJudged, setIsJudged] = useState(false);
  const close = () => storage.goBack(navigation, route.key);
  // Saves the match. If perform gives a falsy result, the page stays open with its buttons and the
  // user can try again.
  const confirm = async () => {
    const save = () =>
      addStaffCheckRecord({
        projectId: storage.loadProject(),
        props: { qualified: MATCHED, identification },
      });
    if (!(await perform(save, { busy: t('请耐心等待'), done: t('提交成功'), failed: t('保存失败') }))) return;
    // Reached only after a successful save. The search form clears itself on this topic and the
    // list of checks reloads.
    emit(CHECK_SAVED);
    close();
  };
  // The callback travels in the params, because the report page has no other link to this
  // component's state.
  const report = () =>
    storage.pushNext(navigation, 'CredentialProblemPage', { identification, name, callback: () => setIsJudged(true) });
  // Without the right to create checks the page is still readable, but has no actions.
  const mayJudge = !isJudged && predicates.isCreateCredential();
  return (
    <DetailFrame
      title={t('人证合一')}
      onBack={close}
      actions={
        mayJudge
          ? [
              { text: t('人证不合'), tone: 'return', onPress: report },
              {
                text: t('人证合一', { context: 'result' }),
                tone: 'main',
                question: finalQuestion(),
                onPress: () => void confirm(),
              },
            ]
          : []
      }
    >
      <Section
        title={t('人员基本信息')}
        rows={[
          { leftTitle: t('姓名:'), content: name },
          { leftTitle: t('身份证号:'), content: identification },
          { leftTitle: t('年龄:'), content: age },
          { leftTitle: t('班组:'), content: teamName },
        ]}
        pictures={photoSrc ? [photoSrc] : []}
        icon="icon_credential_head_default_image"
      />
      {certs.map((paper) => (
        <Section
          key={`${paper.name} ${paper.certNumber}`}
          title={`${t('证书名称: ')}${paper.name ?? ''}`}
          rows={[
            { leftTitle: t('证书编号:'), content: paper.certNumber },
            { leftTitle: t('发证日期:'), content: formatDate(paper.releaseDate, 'yyyy-MM-dd') },
            { leftTitle: t('有效期:'), content: validUntil(paper.validDate) },
            { leftTitle: t('发证机关:'), content: paper.releaseOffice },
          ]}
          pictures={paper.imageSrcList}
          icon="icon_credential_default_cert_image"
        />
      ))}
      {!certs.length && <NoDataView image={loadIcon('icon_credential_no_image')} text={t('未查到此人证书情况')} />}
    </DetailFrame>
  );
}

/**
 * Shared by the picture column and the default icon, so the rows keep the same width with or
 * without a picture.
 */
const PICTURE = 88;

const styles = StyleSheet.create({
  section: { flexDirection: 'row', paddingRight: 12 },
  rows: { flex: 1 },
  pictures: { width: PICTURE },
  picture: { width: PICTURE, height: PICTURE },
});

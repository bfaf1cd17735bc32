/*
 * Shows the requirements for one material as selectable lines of text. The text comes from the
 * route if the caller passed it, and is otherwise fetched by the material's id. useRecord runs the
 * loader and supplies the error and the retry that the frame offers.
 */
import { StyleSheet } from 'react-native';
import { PSK_STD_DATA } from '#/core/constants';
import { t } from '#/core/i18n';
import type { Id } from '#/core/ids';
import { type Navigator, storage } from '#/core/session';
import { color, font, space } from '#/core/tokens';
import { DetailFrame, InfoHeading } from '#/records';
import { getFacilityData } from '#/services/materials';
import { AppText } from '#/widgets/AppText';
import { useRecord } from '#/widgets/lists/useRecord';

interface Props {
  navigation: Navigator;
  route: { key: string; params: { id: Id; name?: string; content?: string } };
}

/** The requirements for a delivered material. */
export default function FacilityStandardsPage({ navigation, route }: Props) {
  const { id, name, content } = route.params;
  // An empty content from the route is kept, since only a missing one causes a request. A material
  // without requirements yields '' inside an object, so the heading is still drawn.
  const load = async () => ({ text: content ?? (await getFacilityData(id)).extData?.验收要求 ?? '' });
  const { record, error, retry } = useRecord({ load, query: null });
  return (
    <DetailFrame
      title={name || t('验收要求')}
      onBack={() => storage.goBack(navigation, route.key)}
      error={error}
      onRetry={retry}
    >
      {record && (
        <>
          <InfoHeading text={t('验收要求')} />
          <AppText selectable style={styles.text}>
            {record.text === '空' ? '' : PSK_STD_DATA.splitData(record.text).join('\n')}
          </AppText>
        </>
      )}
    </DetailFrame>
  );
}

const styles = StyleSheet.create({
  text: { paddingHorizontal: space.row, color: color.text, fontSize: font.value, lineHeight: 24 },
});

import { StyleSheet, View } from 'react-native';
import { t } from '#/core/i18n';
import { storage } from '#/core/session';
import { AppText } from '#/widgets/AppText';
import { BimSwitch } from '#/widgets/inputs/BimSwitch';

interface Props {
  value: boolean;
  onChange: (isSupplier: boolean) => void;
}

/** Staff of suppliers log in differently from internal staff. The choice is stored on the device. */
export const SupplierSwitch = ({ value, onChange }: Props) => (
  <View style={styles.row}>
    <AppText>{t('供方参建人员')}</AppText>
    <BimSwitch
      label={t('供方参建人员')}
      value={value}
      onValueChange={(isOn) => {
        storage.saveLoginInner(isOn ? '1' : '');
        onChange(isOn);
      }}
    />
  </View>
);

const styles = StyleSheet.create({
  row: { flexDirection: 'row', alignItems: 'center', justifyContent: 'space-between', marginTop: 16 },
});

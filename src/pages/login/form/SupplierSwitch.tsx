import { StyleSheet, View } from 'react-native';
import { t } from '#/core/i18n';
import { storage } from '#/core/session';
import { AppText } from '#/widgets/AppText';
import { BimSwitch } from '#/widgets/progress/BimSwitch';

interface Props {
  value: boolean;
  onChange: (isSupplier: boolean) => void;
}

/** Own staff log in by another way than staff of a supplier. The device keeps which of them uses it. */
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

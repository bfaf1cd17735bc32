import { useState } from 'react';
import { StyleSheet, View, type ViewProps } from 'react-native';
import { t } from '#/core/i18n';
import { color, font, radius, space } from '#/core/tokens';
import { CardAction, StateTag } from '#/records';
import type { CheckRecord, FormProcedure } from '#/services/inspectionForms';
import { AppText } from '#/widgets/AppText';
import { FoldingTitle } from '#/widgets/lists/FoldingTitle';
import { stateOf } from '../forms';
import { CheckRecordView } from './CheckRecordView';

interface Props extends Pick<ViewProps, 'onLayout'> {
  name: string;
  procedure: FormProcedure;
  records: readonly CheckRecord[];
  /** Shows the records at first. */
  expand?: boolean;
  /** Set if this is the current procedure and the user may check it. */
  onCheck?: () => void;
}

/** The card of a procedure with its recorded checks. */
export function InspectionFormProcedureView({ name, procedure, records, expand = false, onCheck, onLayout }: Props) {
  const [isOpen, setIsOpen] = useState(expand);
  return (
    <View role="listitem" style={styles.card} onLayout={onLayout}>
      <FoldingTitle
        title={name}
        accessory={<StateTag {...stateOf(procedure)} />}
        open={isOpen}
        onPress={() => setIsOpen(!isOpen)}
      />
      {isOpen &&
        (records.length ? (
          records.map((record) => (
            <View key={record.id} style={styles.record}>
              <CheckRecordView record={record} />
            </View>
          ))
        ) : (
          <AppText style={styles.none}>{t('还没有记录历史信息')}</AppText>
        ))}
      {onCheck && (
        <View style={styles.foot}>
          <CardAction action={{ text: t('检查'), tone: 'main', onPress: onCheck }} record={name} />
        </View>
      )}
    </View>
  );
}

const styles = StyleSheet.create({
  card: { margin: space.card, marginBottom: 0, borderWidth: 1, borderColor: color.lineDay, borderRadius: radius.card },
  record: { paddingVertical: 8, borderTopWidth: 1, borderColor: color.line },
  none: { padding: space.row, color: color.hint, fontSize: font.body },
  foot: { alignItems: 'flex-end', padding: space.card, borderTopWidth: 1, borderColor: color.line },
});

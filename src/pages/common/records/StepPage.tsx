import { type ReactNode, useState } from 'react';
import { Image, Keyboard, Pressable, StatusBar, StyleSheet, View } from 'react-native';
import { t } from '#/core/i18n';
import { storage } from '#/core/session';
import { AppTheme } from '#/core/theme';
import { color, font, size, space } from '#/core/tokens';
import { AppText } from '#/widgets/AppText';
import { BarItems } from '#/widgets/header/BarItems';
import { PageHeader } from '#/widgets/header/PageHeader';
import { loadIcon } from '#/widgets/icons';
import { type Form, FormFields, FormScrollView } from '../forms/engine';
import { FootBar } from './FootBar';
import type { RecordAction } from './recordActions';

interface FrameProps {
  title: string;
  onCancel: () => void;
  children: ReactNode;
}

/** The page around a step; its way back says that nothing is kept. */
export const FollowUpFrame = ({ title, onCancel, children }: FrameProps) => (
  <View style={styles.page}>
    <StatusBar barStyle={storage.getBarStyle()} backgroundColor={AppTheme.primaryColor} />
    <PageHeader title={title} left={<BarItems.LeftBarItem text={t('取消')} onPress={onCancel} />} />
    {children}
  </View>
);

interface Props {
  form: Form;
  actions: readonly RecordAction[];
  /** Stands between the fields and the record. */
  children?: ReactNode;
  /** The record that the step answers, folded up at first. */
  details?: ReactNode;
}

/** A step of a record: its fields, the record itself, and the buttons that end it. */
export function FollowUpForm({ form, actions, children, details }: Props) {
  const [isOpen, setIsOpen] = useState(false);
  const toggle = () => {
    Keyboard.dismiss();
    setIsOpen(!isOpen);
  };
  return (
    <>
      <FormScrollView form={form}>
        <FormFields form={form} />
        {children}
        {details && (
          <View style={styles.details}>
            <Pressable role="button" aria-expanded={isOpen} style={styles.fold} onPress={toggle}>
              <AppText style={styles.foldText}>{t('单据详情')}</AppText>
              <Image
                source={loadIcon('icon_arrow_right_gray')}
                style={[styles.arrow, { transform: [{ rotate: isOpen ? '-90deg' : '90deg' }] }]}
              />
            </Pressable>
            {isOpen && details}
          </View>
        )}
      </FormScrollView>
      <FootBar actions={actions} />
    </>
  );
}

const styles = StyleSheet.create({
  page: { flex: 1, backgroundColor: color.page },
  details: { marginTop: 10, backgroundColor: color.row },
  fold: { minHeight: size.row, flexDirection: 'row', alignItems: 'center', paddingHorizontal: space.row },
  foldText: { flex: 1, color: color.text, fontSize: font.title },
  arrow: { width: 16, height: 16 },
});

/*
 * Provides the small views for a form's page: section titles, a link row and the buttons that
 * submit or delete. Both buttons spread the caller's props last, so an `onClick` from the caller
 * replaces the built-in action, for deletion including the question. Otherwise `submit` is called
 * directly, while `action` runs only after the user has confirmed in the dialog.
 */
import type { ComponentProps } from 'react';
import { type StyleProp, StyleSheet, type TextStyle, View, type ViewStyle } from 'react-native';
import { t } from '#/core/i18n';
import { AppTheme } from '#/core/theme';
import { color, font, size, space } from '#/core/tokens';
import { AppText } from '#/widgets/AppText';
import { StatusActionButton } from '#/widgets/buttons/StatusActionButton';
import { ActionModal } from '#/widgets/dialogs/ActionModal';
import { RequiredStarView } from '#/widgets/RequiredStarView';
import { DetailLinkRow, type DetailLinkRowProps } from './DetailLinkRow';

interface TitleProps {
  title?: string;
  showStar?: boolean;
  textStyle?: StyleProp<TextStyle>;
  style?: StyleProp<ViewStyle>;
}

/** The title above a section of fields. */
export const TitleView = ({ title = '', showStar, textStyle, style }: TitleProps) => (
  <RequiredStarView showStar={showStar}>
    <View style={[styles.titleRow, style]}>
      <AppText style={[styles.title, textStyle]}>{title}</AppText>
    </View>
  </RequiredStarView>
);

/** A row with content from the page. */
export const QRNSelectView = (props: DetailLinkRowProps) => <DetailLinkRow {...props} />;

/**
 * Partial, because the views below supply the text and styles themselves. `title` becomes the
 * button's text unless the caller also passes `text`, which then wins.
 */
type ButtonProps = Partial<ComponentProps<typeof StatusActionButton>> & { title?: string };

/** Submits the form, or calls its own `onClick` instead. */
export const SubmitActionView = ({ title, submit, ...props }: ButtonProps & { submit?: () => void }) => (
  <StatusActionButton
    text={title}
    noShadow
    textStyle={styles.submitText}
    style={[styles.button, { backgroundColor: AppTheme.primaryColor, borderColor: AppTheme.primaryColor }]}
    onClick={submit}
    {...props}
  />
);

/** Asks for confirmation before it deletes. */
export function DeleteActionView({ title = t('删除'), action, ...props }: ButtonProps & { action?: () => void }) {
  const ask = () =>
    ActionModal.alertConfirm(t('是否确定删除？'), t('删除后将无法恢复'), undefined, {
      text: t('删除'),
      // `action` is optional, so confirming without one does nothing.
      onPress: () => action?.(),
    });
  return (
    <StatusActionButton
      text={title}
      noShadow
      textStyle={styles.deleteText}
      style={[styles.button, styles.delete]}
      onClick={ask}
      {...props}
    />
  );
}

/**
 * The delete button combines `button` with `delete`, in that order: its top margin is 12 instead
 * of 30, while the height and side margins stay shared with the submit button.
 */
const styles = StyleSheet.create({
  titleRow: { minHeight: size.target, flexDirection: 'row', alignItems: 'center', marginHorizontal: space.row },
  title: { color: color.black, fontSize: font.value },
  button: { height: size.button, marginTop: 30, marginHorizontal: 40 },
  submitText: { color: color.white, fontSize: font.value },
  delete: { marginTop: 12, backgroundColor: color.white, borderColor: color.black },
  deleteText: { color: color.black, fontSize: font.value },
});

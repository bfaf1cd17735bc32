/*
 * Hosts a form view that is found by name, and puts a header around it. The form hands its handle
 * to the page through onRef, and the save button, the header's back button and the back key then
 * act through that handle. If no view is found, a notice takes the form's place.
 */
import { useRef, useState } from 'react';
import { StatusBar, StyleSheet, View } from 'react-native';
import { t } from '#/core/i18n';
import { findViewByKey } from '#/core/lookup';
import { storage } from '#/core/session';
import { AppTheme } from '#/core/theme';
import { color } from '#/core/tokens';
import { AuthorityUtil } from '#/rights/AuthorityUtil';
import { BarItems } from '#/widgets/header/BarItems';
import { PageHeader } from '#/widgets/header/PageHeader';
import { NoDataView } from '#/widgets/NoDataView';
import { useBackKey } from '#/widgets/tabs/useBackKey';
import type { FormPageParams, HostedForm, HostedProps } from './hosted';

/**
 * A view named in the parameters wins over the one in the menu's module: with both formViewType
 * 'A' and a menuId, the result is 'A'.
 */
const viewNameOf = ({ formViewType, menuId }: FormPageParams): string => {
  const module = menuId === undefined ? undefined : AuthorityUtil.getModuleInfoByMenuId(menuId);
  return formViewType ?? String(module?.extData?.formViewType ?? '');
};

/** Shows the form view that the page parameters name. */
export default function PatrolInspectionFormPage({ navigation, route }: HostedProps) {
  const { staged = false, title = t('新建') } = route.params ?? {};
  // Looked up once, so later parameter changes do not swap the form under the user. The outer
  // function is needed because useState would call a component passed to it directly.
  const [FormView] = useState(() => findViewByKey(viewNameOf(route.params ?? {})));
  const hosted = useRef<HostedForm>(null);
  const [canSave, setCanSave] = useState(false);
  // The outer function is the initializer and the inner one is the value, so the form gets the
  // same callback at every render. Setting a ref renders nothing, so canSave is state to make the
  // button appear or go.
  const [keep] = useState(() => (form: HostedForm | null) => {
    hosted.current = form;
    setCanSave(Boolean(form?.saveFormData));
  });

  const leave = () => {
    // A form with its own goBack decides about leaving and gets done to call when the page may
    // close. Otherwise local data is saved first, if the form can do that, and the page closes at
    // once.
    const { goBack, saveLocalData } = hosted.current ?? {};
    const done = () => storage.goBack(navigation, route.key);
    if (goBack) return goBack(navigation, done);
    saveLocalData?.();
    done();
  };
  // Most forms ask the user before they close, so the back key has to go through them, too.
  useBackKey(navigation, () => {
    const { goBack, saveLocalData } = hosted.current ?? {};
    // A form with neither method has nothing to ask or save, so the key is reported as not handled
    // here.
    if (!goBack && !saveLocalData) return false;
    leave();
    return true;
  });

  const save = <BarItems.RightBarItem text={t('保存')} onPress={() => hosted.current?.saveFormData?.()} />;
  return (
    <View style={styles.page}>
      <StatusBar barStyle={storage.getBarStyle()} backgroundColor={AppTheme.primaryColor} />
      <PageHeader column="form" title={title} right={staged && canSave && save} onBack={leave} />
      {FormView ? (
        <FormView navigation={navigation} route={route} onRef={keep} />
      ) : (
        <NoDataView text={t('未授权，请联系管理人员！')} />
      )}
    </View>
  );
}

const styles = StyleSheet.create({ page: { flex: 1, backgroundColor: color.page } });

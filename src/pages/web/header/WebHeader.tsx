import type { ReactNode } from 'react';
import { absolute } from '#/bridge/address';
import { t } from '#/core/i18n';
import { BarItems } from '#/widgets/header/BarItems';
import { PageHeader } from '#/widgets/header/PageHeader';
import { convertIcon, loadIcon } from '#/widgets/icons/icons';
import { type BarRecord, type HeaderInfo, lookOf } from './headerInfo';

interface Props {
  info: HeaderInfo;
  title: string;
  /** There is a page below this one. */
  canLeave: boolean;
  /** The user has followed links in the web page, so going back does not leave it yet. */
  isDeep: boolean;
  onBack: () => void;
  onClose: () => void;
  onBarPress: (record: BarRecord) => void;
  /** Shown at the right if the web page defines no buttons. */
  right?: ReactNode;
}

/** The number of normal buttons that take the same space. Two and a half letters are as wide as an icon. */
const placesOf = (bars?: BarRecord[] | null): number | undefined =>
  bars?.reduce((places, { title = '' }) => places + Math.max(1, Math.ceil(String(title).length / 2.5)), 0);

/** A button without a text or a known icon would be invisible, so it gets a default icon. */
const iconOf = ({ title, iconName, iconFamily, iconUrl }: BarRecord) =>
  loadIcon(convertIcon({ icon: iconName, iconFamily })) ??
  loadIcon(iconUrl && absolute(iconUrl)) ??
  (title ? undefined : loadIcon('icon_doc_more_white'));

/** The header above a web page, with the buttons that the page defines. */
export function WebHeader({ info, title, canLeave, isDeep, onBack, onClose, onBarPress, right }: Props) {
  const { leftBars, rightBars, needClose } = info;
  const { tintColor, barColor } = lookOf(info);
  const options = tintColor ? { tintColor } : undefined;
  const item = (record: BarRecord, press?: () => void) => ({
    ...record,
    text: record.title,
    imageSource: iconOf(record),
    label: record.title || record.iconName || t('更多'),
    options,
    onPress: press,
  });
  const left = leftBars?.map((record, index) => (
    <BarItems.LeftBarItem
      // biome-ignore lint/suspicious/noArrayIndexKey: the buttons of the page have no ids
      key={index}
      {...item(record, record.callData ? () => onBarPress(record) : onClose)}
    />
  ));
  const hasClose = (needClose || isDeep) && canLeave;
  return (
    <PageHeader
      column="full"
      items={{ left: placesOf(leftBars) ?? (hasClose ? 2 : 1), right: placesOf(rightBars) }}
      style={barColor ? { backgroundColor: barColor } : undefined}
      title={<BarItems.TitleBarItem text={title} options={options} />}
      left={
        left ?? (
          <>
            <BarItems top navigation={{ goBack: onBack, canGoBack: () => canLeave || isDeep }} options={options} />
            {hasClose && (
              <BarItems.LeftBarItem
                imageSource={loadIcon('icon_doc_close')}
                label={t('关闭')}
                options={options}
                onPress={onClose}
              />
            )}
          </>
        )
      }
      right={
        rightBars?.map((record, index) => (
          <BarItems.RightBarItem
            // biome-ignore lint/suspicious/noArrayIndexKey: the buttons of the page have no ids
            key={index}
            {...item(record, record.callData ? () => onBarPress(record) : undefined)}
          />
        )) ?? right
      }
    />
  );
}

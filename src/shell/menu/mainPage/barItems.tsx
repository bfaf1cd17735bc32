/*
 * Turns the menu entries of a header into buttons or titles. Each entry goes through PlacedView,
 * which renders the view that find returns, or else the plain bar item given as its child. A tap
 * on such a button runs onPress, which opens the page directly or, for toolkits, after the message
 * counts are updated.
 */
import { namedPage } from '#/core/pages';
import type { AnyComponent } from '#/core/registry';
import { storage } from '#/core/session';
import { MessageTask } from '#/services/messages';
import { BarItems } from '#/widgets/header/BarItems';
import { loadIcon } from '#/widgets/icons/icons';
import { Toast } from '#/widgets/overlay/Toast';
import type { MenuEntry, MenuNavigation } from '../menuTypes';
import { pageParams } from '../onItemEntry';
import { refuseOffline } from '../refuseOffline';
import { PlacedView } from './PlacedView';

interface Props {
  entries: MenuEntry[];
  navigation: MenuNavigation;
  /** Returns the view for an entry. */
  find: (entry: MenuEntry) => AnyComponent | undefined;
}

const openPage = (navigation: MenuNavigation, entry: MenuEntry): void => {
  // An entry without a type names no page, so the tap does nothing.
  if (entry.type) storage.pushNext(navigation, namedPage(entry.type), pageParams(entry));
};

/** Updates the counts before the page opens. */
const openTool = async (navigation: MenuNavigation, entry: MenuEntry): Promise<void> => {
  // Checked first, so that offline neither the loading message nor the request starts.
  if (refuseOffline()) return;
  Toast.loading();
  // Awaited, so the page opens after the update has finished.
  await MessageTask.taskInstance('message').updateMessage(() => undefined);
  Toast.hide();
  openPage(navigation, entry);
};

interface ButtonsProps extends Props {
  fallbackIcon?: string;
  /**
   * Replaces openPage for the plain buttons. It has no effect on an entry with a view of its own.
   */
  onPress?: (navigation: MenuNavigation, entry: MenuEntry) => void;
}

/** The buttons on one side of a header. An entry without a view becomes a button that opens the page of its type. */
export const MenuBarItems = ({ entries, navigation, find, fallbackIcon, onPress = openPage }: ButtonsProps) =>
  entries.map((entry) => {
    // The entry's icon comes first, then the fallback. If neither gives a picture, the button
    // shows the name as text.
    const picture = loadIcon(entry.icon, loadIcon(fallbackIcon));
    return (
      <PlacedView
        key={`${entry.id} ${entry.type}`}
        {...{ entry, navigation }}
        view={find(entry)}
        extra={{ options: entry.options ?? null }}
        silent
      >
        <BarItems.RightBarItem
          imageSource={picture}
          text={picture ? undefined : entry.name}
          label={entry.name}
          onPress={() => onPress(navigation, entry)}
        />
      </PlacedView>
    );
  });

/**
 * Toolkits differ from other buttons in their fallback icon and in opening through openTool.
 */
export const ToolkitBarItems = (props: Props) => (
  <MenuBarItems {...props} fallbackIcon="icon_my_message_white" onPress={openTool} />
);

/**
 * Titles have no press handler, and their views get no options prop, unlike those of the buttons.
 */
export const MenuBarTitle = ({ entries, navigation, find }: Props) =>
  entries.map((entry) => (
    <PlacedView key={`${entry.id} ${entry.type}`} {...{ entry, navigation }} view={find(entry)} silent>
      <BarItems.TitleBarItem text={entry.name} />
    </PlacedView>
  ));

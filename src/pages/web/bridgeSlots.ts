/*
 * Fills the shared `bridgeSlots` object with functions that open the client's own choosers,
 * previews and logout for web modules. The assignment is a side effect of importing the module, so
 * the import has to come before the first call of a slot. The entries adapt the arguments and pass
 * `answer` or the other callbacks on.
 */
import { bridgeSlots } from '#/bridge/slots';
import { onSelectDevice } from '#/choosers/devices/selectDevice';
import { chooseSite } from '#/choosers/places/chooseSite';
import { chooseLocalPhotoFiles } from '#/media/files/chooseFiles';
import { previewImages } from '#/media/previewImages';
import { mediaShortcuts } from '#/media/shortcuts';
import type { Capture } from '#/media/sources';
import { choosePlace } from '#/preview/places';
import { MessageOpener } from '#/rights/messages/MessageOpener';
import type { Building } from '#/services/buildings';
import { logout } from '#/shell/logout';

// The pages that web modules can use. Registered here, because the functions for web modules cannot import pages.
Object.assign(bridgeSlots, {
  takePhoto: (answer, settings, navigation) => mediaShortcuts.takePhotoNew(answer, { ...settings }, navigation),
  recordVideo: (answer, maxLength, wanted, navigation) => {
    // Only a listed source is accepted. For any other value `capture` is undefined, and the spread
    // below leaves the key out.
    const capture = videoSources.find((source) => source === wanted);
    void mediaShortcuts.videorecord(answer, { maxLength, navigation, ...(capture && { capture }) });
  },
  // Anything but 'video' and 'all' ends in the image picker: 'localGallery' becomes 'appGallery',
  // an unknown value 'image'.
  pickFiles: (answer, max, capture, navigation) => {
    if (capture === 'video') void mediaShortcuts.pickerVideos(answer, max);
    else if (capture === 'all') void mediaShortcuts.pickerAll(answer, max);
    else void mediaShortcuts.pickerImages(answer, max, navigation, albums[capture] ?? 'image');
  },
  openOwnAlbum: (answer, max, navigation, title, selected = []) => {
    const linkObject = chooseLocalPhotoFiles(answer, selected, max, navigation, title);
    void MessageOpener.openMessage(navigation, { messageType: 'NOTIFICATION', linkObject });
  },
  showMedia: (files, index) => void previewImages(files, index),
  // The wish is spread last, so it overrides both defaults.
  choosePlace: (wish) => choosePlace({ record: 'quality', keepsVersion: true, ...wish }),
  // `callbackName` is taken out so that it does not end up in `site`.
  chooseSite: ({ buildings = [], callbackName: _name, ...site }, onDone, onLeave) =>
    void chooseSite({ buildings: buildings as Building[], site, onDone, onLeave }),
  selectDevice: (types) => onSelectDevice(types),
  logout: (navigation) => logout(navigation),
} satisfies typeof bridgeSlots);

const videoSources: Capture[] = ['videorecord', 'camcorder', 'video'];
const albums: Record<string, Capture> = { gallery: 'gallery', appGallery: 'appGallery', localGallery: 'appGallery' };

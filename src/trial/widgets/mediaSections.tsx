/*
 * Shows photo and video tiles in their normal, failed and undeletable forms, beside the tiles for
 * adding media. Presses only raise a short toast.
 */
import { StyleSheet, View } from 'react-native';
import { AddTile } from '../../widgets/media/AddTile';
import { MediaTile } from '../../widgets/media/MediaTile';
import { Toast } from '../../widgets/overlay/Toast';
import type { GallerySection } from './section';

const say = (text: string) => () => Toast.info(text, 1);
/**
 * Spread into each MediaTile before its own props, so a later prop wins: onDelete={undefined}
 * takes the shared handler away from the last one.
 */
const names = { label: '查看照片', deleteLabel: '删除照片', onPress: say('查看'), onDelete: say('删除') };

const Tiles = () => (
  <View style={styles.row}>
    <MediaTile {...names} />
    <MediaTile {...names} video />
    <MediaTile {...names} failed onRetry={say('重新上传')} />
    <MediaTile {...names} onDelete={undefined} />
    <AddTile icon="icon_add_picture" label="添加照片" onPress={say('添加照片')} />
    <AddTile icon="icon_video" label="添加视频" onPress={say('添加视频')} />
  </View>
);

export const mediaSections: GallerySection[] = [{ title: '照片和视频', Content: Tiles }];

const styles = StyleSheet.create({ row: { flexDirection: 'row', flexWrap: 'wrap' } });

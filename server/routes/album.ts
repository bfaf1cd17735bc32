import type { Context } from '../context';
import { holdsRight } from '../data/features';
import { save } from '../recordLists';
import { Refusal } from '../refusal';
import { get, post } from '../router';

interface AlbumPhoto {
  id: string;
  projectId: string;
  objectId: string;
  createTime: number;
}

const albumPhotos = (): AlbumPhoto[] => [];

const day = 24 * 3600 * 1000;

/** The project's photos of the last days. */
function list(context: Context) {
  const { id } = context.project(context.query('projectIdList'));
  const days = Number(context.query('outOfDateDays')) || 90;
  return context.state
    .of(albumPhotos)
    .filter(({ projectId, createTime }) => projectId === id && createTime > Date.now() - days * day);
}

function add(context: Context) {
  if (!holdsRight(context.member.role, 'STD_Field_Tellan_Gallery_For_Mobile', ['CloudGalleryUpload'])) {
    throw new Refusal(403, '没有上传项目相册的权限');
  }
  const all = context.state.of(albumPhotos);
  return context.body<AlbumPhoto[]>().map(({ objectId, createTime }) => {
    if (!objectId) throw new Refusal(400, '照片尚未上传');
    const photo = { id: String(context.newId()), projectId: context.param('projectId'), objectId, createTime };
    save(all, photo);
    return photo.id;
  });
}

export const routes = [
  get('/safety/appCloudAlbum/queryAll', list),
  post('/safety/:projectId/appCloudAlbum/uploadBatch', add),
];

/*
 * Answers requests about films, the courses that group them, and the likes, favourites and
 * comments that users leave on them. The list handlers filter the shared library, then hand the
 * result to `pageOf` together with a function that builds a row. Rows are nested: a course row can
 * carry full film rows, and a film row in the list carries its whole course. Handlers for a single
 * film look it up with `filmOf` first and then pass the film itself on, since likes, favourites
 * and comments belong to that object.
 */
import { latestFirst, readTime, writeTime } from '../clock'
import { scenes } from '../data/films'
import { endpoints, refuse } from '../endpoints'
import { pageOf } from '../lists'
import type { World } from '../world'
import { processes } from '../world/machines/processes'
import { type Person, signatureOf } from '../world/people/people'
import { commentsFor, countsOf, setFavourite, setLike, takeComment } from '../world/remarks/remarks'
import { type Course, courseOf, type Film, filmOf, library } from '../world/videos/library'

/**
 * This text is both shown and compared: `getWorkProcedure` offers it and `matchesFilters` expects
 * it back unchanged, suffix included. The code of the scene's process has to exist in `processes`,
 * or reading `name` throws.
 */
const processOf = ({ scene }: Film) => `${processes.find(({ code }) => code === scenes[scene].process)!.name}工序`

const countsFor = (film: Film, user: Person) => ({ ...countsOf(film, user), shareCount: 0 })

const seconds = 10

/**
 * The saved names carry the film's id in the form that `getFileUrl` takes apart again, so both
 * have to change together. Film 12 gives `film-12.webm` and `film-12.jpg`.
 */
const fileOf = (film: Film) => ({
  fileName: `${film.title}.webm`,
  saveFileName: `film-${film.id}.webm`,
  thumSaveFileName: `film-${film.id}.jpg`,
  videoTypeName: scenes[film.scene].type,
  videoType2: film.title,
  videoDuration: seconds,
  createByName: signatureOf(film.uploader).name,
  oaAvatarUrl: signatureOf(film.uploader).avatar,
})

const partRow = (film: Film, user: Person) => ({
  id: film.id,
  ...fileOf(film),
  ...film.number,
  videoIntroduction: film.introduction,
  videoBrandName: film.brand,
  workProcedureName: processOf(film),
  deviceName: scenes[film.scene].device,
  uploadTime: writeTime(film.uploaded),
  ...countsFor(film, user),
})

/**
 * A course borrows the thumbnail of its first film, so the order of `films` decides the picture. A
 * course without films gets null.
 */
const courseRow = ({ id, name, films, made }: Course) => ({
  id, name, videoCount: films.length, updateTime: writeTime(made), thumSaveFileName: films[0] ? fileOf(films[0]).thumSaveFileName : null,
})

const wholeCourse = (course: Course, user: Person) => ({ ...courseRow(course), videoFiles: course.films.map(film => partRow(film, user)) })

type Query = Record<string, string | undefined>

/**
 * An absent or empty filter lets the film pass. Those that are set must all match exactly.
 */
const matchesFilters = (film: Film, { videoBrandName, videoTypeName, workProcedureName, deviceName }: Query) =>
  (!videoBrandName || film.brand === videoBrandName)
  && (!videoTypeName || scenes[film.scene].type === videoTypeName)
  && (!workProcedureName || processOf(film) === workProcedureName)
  && (!deviceName || scenes[film.scene].device === deviceName)

/**
 * Both bounds are inclusive, and an absent or empty one leaves that side open.
 */
const isWithin = (time: Date, { startTime, endTime }: Query) =>
  (!startTime || time >= readTime(startTime)) && (!endTime || time <= readTime(endTime))

/**
 * An empty name finds every film, because every text includes the empty string. Since the file
 * name is searched as well, "webm" also finds them all.
 */
const isNamed = (film: Film, name: string) =>
  [film.title, `${film.title}.webm`, scenes[film.scene].type, film.introduction].some(text =>
    text.toLowerCase().includes(name.toLowerCase()),
  )

/**
 * Has to list the same keys that `matchesFilters` reads. With a key left out here, a request that
 * sets just that filter would get the courses unfiltered.
 */
const filters = ['videoBrandName', 'videoTypeName', 'workProcedureName', 'deviceName']

const valuesOf = (world: World, of: (film: Film) => string) => [...new Set(library(world).films.map(of))]

export default endpoints({
  'GET mesmultidata/ZELVideoFile/page': ({ world, user, query }) => {
    const name = query.name?.trim() ?? ''
    const found = library(world).films.filter(film => matchesFilters(film, query) && isWithin(film.uploaded, query) && isNamed(film, name))
    return pageOf(found, query, film => ({ ...partRow(film, user), videoTheme: film.course ? wholeCourse(film.course, user) : null }))
  },

  'GET mesmultidata/ZELVideoFile/getVideoBrand': ({ world }) =>
    valuesOf(world, ({ brand }) => brand).map(videoBrandName => ({ videoBrandName })),
  'GET mesmultidata/ZELVideoFile/getVideoType': ({ world }) => valuesOf(world, ({ scene }) => scenes[scene].type),
  'GET mesmultidata/ZELVideoFile/getWorkProcedure': ({ world }) =>
    valuesOf(world, processOf).map(workProcedureName => ({ workProcedureName })),

  'GET mesmultidata/ZELVideoTheme/page': ({ world, query }) => {
    const name = query.name?.trim() ?? ''
    // A course without films can never satisfy `some`, so the film filters are skipped when none
    // is set. Otherwise empty courses would vanish from the plain list.
    const isFiltered = filters.some(filter => query[filter])
    const found = library(world).courses.filter(course => isWithin(course.made, query)
      && (!isFiltered || course.films.some(film => matchesFilters(film, query)))
      && (course.name.includes(name) || course.films.some(film => isNamed(film, name))))
    return pageOf(found, query, courseRow)
  },
  'GET mesmultidata/ZELVideoTheme/{id}': ({ world, user, params }) => wholeCourse(courseOf(world, params.id), user),

  // Several films show the same scene and share a file. The id at the end of the address gives each film an address
  // of its own.
  'POST admin/esbconnect/getFileUrl': ({ world, query }) => {
    // "film-12.jpg" yields the id "12" and the ending "jpg". A missing name or any other form is
    // refused.
    const [, id, ending] = /^film-(\d+)\.(webm|jpg)$/.exec(query.fileName ?? '') ?? refuse('文件不存在')
    const { scene, cover } = filmOf(world, id)
    // The video depends on the scene alone, the picture also on the film's cover. For film 12 with
    // scene `a` and cover 2, the ids are `film-a` for webm and `film-a-2` for jpg, both followed
    // by `&of=12`.
    return { url: `/api/admin/sys-file/fileRedirectUrl?id=film-${scene}${ending === 'jpg' ? `-${cover}` : ''}&of=${id}` }
  },

  'GET admin/videoCount/{id}': ({ world, user, params }) => countsFor(filmOf(world, params.id), user),
  'POST admin/videoLike': ({ world, user, body }) => setLike(filmOf(world, body.videoId), user, body.status),
  'POST admin/videoCollect': ({ world, user, body }) => setFavourite(world, filmOf(world, body.videoId), user, body.status),
  'GET admin/videoCollect/page': ({ world, user, query }) => {
    // `keptBy` holds the time at which each user kept the film. Films that this user has not kept
    // yield an empty list and so drop out, and the rest are sorted by that time, not by upload.
    const kept = library(world).films.flatMap(film => {
      const since = film.keptBy.get(user)
      return since ? [{ film, since }] : []
    }).sort(latestFirst(({ since }) => since))
    return pageOf(kept, query, ({ film, since }) => {
      const { likeCount, commentCount, isLike } = countsOf(film, user)
      return {
        id: `${film.id}${user.userId}`,
        videoId: film.id,
        ...fileOf(film),
        likeCount,
        commentCount,
        isLike,
        createTime: writeTime(since),
      }
    })
  },

  'GET admin/videoComment/page': ({ world, user, query }) => commentsFor(filmOf(world, query.videoId), user, query),
  'POST admin/videoComment': ({ world, user, body }) => takeComment(world, filmOf(world, body.videoId), user, body),
  'POST admin/videoCommentLike': ({ world, user, body }) => {
    // The request names no film, so the comments of all films are searched. The id is turned into
    // text first, because the strict comparison would never match a number with a text id.
    const comment =
      library(world)
        .films.flatMap(({ comments }) => comments)
        .find(({ id }) => id === String(body.commentId)) ?? refuse('评论不存在')
    setLike(comment, user, body.status)
  },
})

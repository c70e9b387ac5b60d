interface Choice {
  media: 'image' | 'video'
  /** Goes straight to the camera, where there is one. */
  fromCamera: boolean
  several: boolean
}

let chooser: HTMLInputElement | undefined

/** Opens the phone's file chooser. Gives nothing when the user closes it. */
export function chooseFiles({ media, fromCamera, several }: Choice): Promise<File[]> {
  chooser?.remove()
  const input = chooser = document.createElement('input')
  input.type = 'file'
  input.accept = `${media}/*`
  input.multiple = several
  input.hidden = true
  if (fromCamera) input.setAttribute('capture', 'environment')
  document.body.append(input) // some web views forget a chooser that stands nowhere

  return new Promise(resolve => {
    input.onchange = () => resolve([...input.files ?? []])
    input.oncancel = () => resolve([])
    input.click()
  })
}

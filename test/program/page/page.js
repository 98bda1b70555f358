const noter = (evenement) => document.getElementById('journal').append(`${evenement}\n`)

setInterval(() => {
  document.getElementById('compteur').value++
}, 100)
document.getElementById('fermer').onclick = () => hostBridge.window.close()
document.getElementById('telechargement').href = URL.createObjectURL(new Blob(['date;km\n2024-05-20;412\n']))
document.addEventListener('visibilitychange', () => noter(document.visibilityState))
addEventListener('focus', () => noter('focus'))
addEventListener('blur', () => noter('blur'))
addEventListener('keydown', ({ key }) => noter(key))
